#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "ui/EntryViewBase.h"

namespace vaylorn {

/// What a row with an icon shows.
struct IconLabelContent {
    int32_t Id = 0;
    std::string Name = {};
    std::string Description = {};
    /// A picture of a scene.
    std::string Icon = {};
    bool IsLocked = false;
};

/// A choice in a list: a picture, a name and what it is about.
class IconLabelView final : public EntryViewBase {
public:
    FIELDS(EntryViewBase, _icon, _name, _description, _motion, _sound)

    void Setup(const IconLabelContent& content);
    int32_t Id() const { return _id; }
    std::string Name() const { return _name->Text(); }

    /// Comes in, in a list whose entries appear one after the other.
    void Highlight() {
        if (_motion) _motion->SetBool("Shown", true);
    }
    void PlaySound() { Sounds().PlayClip(_sound); }

private:
    Ref<Image> _icon;
    Ref<Label> _name;
    Ref<Label> _description;
    Ref<Animator> _motion;
    Ref<AudioClip> _sound;

    int32_t _id = 0;
};

}  // namespace vaylorn
