#include "content/entities/Links.h"

namespace vaylorn {

namespace {

/// Takes references out and keeps what they held until its turn comes: neither visiting nor freeing goes
/// deep.
class LinkCutter final : public FieldWalker {
public:
    void Object(std::string_view, ObjectSlot& slot) override {
        if (!slot.Get()) return;
        _waiting.push_back(slot.Share());
        slot.Clear();
    }
    void CutAll() {
        while (!_waiting.empty()) {
            const std::shared_ptr<Described> object = std::move(_waiting.back());
            _waiting.pop_back();
            object->VisitFields(*this);
        }
    }

private:
    std::vector<std::shared_ptr<Described>> _waiting;
};

}  // namespace

void ClearLinks(Described& object) {
    LinkCutter cutter;
    object.VisitFields(cutter);
    cutter.CutAll();
}

}  // namespace vaylorn
