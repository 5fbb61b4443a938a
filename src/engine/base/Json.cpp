#include "engine/base/Json.h"

#include <typeindex>

#include "engine/base/JsonVisitors.h"

namespace vaylorn {

namespace {

/// "[…] syntax error while parsing object - unexpected string literal; expected '}'" says where it is, too,
/// and forgets that a comma would do as well.
std::string ReasonOf(std::string message) {
    if (const size_t reason = message.find(" - "); reason != std::string::npos) message.erase(0, reason + 3);
    message = ReplaceAll(message, "; expected '}'", "; expected ',' or '}'");
    message = ReplaceAll(message, "; expected ']'", "; expected ',' or ']'");
    // It may end in the middle of a letter.
    return ToUtf8(ToCodePoints(message));
}

/// Whoever copies or walks through a document needs stack for each level. Objects may lie in lists of lists.
constexpr int deepestDocument = 4 * static_cast<int>(deepestNesting);

/// The shortest decimal that reads back as the same single-precision number.
JsonNode NumberNode(float value) {
    if (!std::isfinite(value)) return JsonNode(ToText(value));
    return JsonNode(*ParseDouble(ToText(value)));
}

JsonNode NumbersNode(std::initializer_list<float> values) {
    JsonNode node = JsonNode::array();
    for (const float value : values) node.push_back(NumberNode(value));
    return node;
}

bool IsTypeDefault(const JsonNode& node) {
    if (node.is_boolean()) return !node.get<bool>();
    if (node.is_number()) return node.get<double>() == 0;
    return node.is_null();
}

class JsonWriter final : public FieldVisitor {
public:
    explicit JsonWriter(JsonStyle style) : _style(style) {}

    /// One value, whatever its name.
    JsonNode ValueNode(const std::function<void(FieldVisitor&)>& visit) {
        JsonNode* const outer = std::exchange(_node, nullptr);
        JsonNode node;
        std::swap(node, _value);
        visit(*this);
        std::swap(node, _value);
        _node = outer;
        return node;
    }

    void Value(std::string_view name, bool& value) override { Put(name, value); }
    void Value(std::string_view name, int32_t& value) override { Put(name, value); }
    void Value(std::string_view name, int64_t& value) override { Put(name, value); }
    void Value(std::string_view name, float& value) override { Put(name, NumberNode(value)); }
    void Value(std::string_view name, double& value) override {
        Put(name, std::isfinite(value) ? JsonNode(value) : JsonNode(ToText(value)));
    }
    void Value(std::string_view name, std::string& value) override { Put(name, value); }
    void Value(std::string_view name, DateTime& value) override {
        Put(name, value.ToText(), value == DateTime());
    }
    void Value(std::string_view name, Vec2F& v) override { Put(name, NumbersNode({v.X, v.Y})); }
    void Value(std::string_view name, Vec3F& v) override { Put(name, NumbersNode({v.X, v.Y, v.Z})); }
    void Value(std::string_view name, RectF& r) override {
        Put(name, NumbersNode({r.X, r.Y, r.Width, r.Height}));
    }
    void Value(std::string_view name, Colour& c) override { Put(name, NumbersNode({c.R, c.G, c.B, c.A})); }
    void Value(std::string_view name, Curve& curve) override {
        JsonNode keys = JsonNode::array();
        for (const Curve::Key& key : curve.Keys) {
            keys.push_back(NumbersNode({key.Time, key.Value, key.InSlope, key.OutSlope}));
        }
        Put(name, std::move(keys));
    }
    void Enumeration(std::string_view name, EnumSlot& slot) override {
        const std::string_view text =
            slot.Names() && !_style.EnumsAsNumbers ? slot.Names()->NameOf(slot.Get()) : std::string_view();
        Put(name, text.empty() ? JsonNode(slot.Get()) : JsonNode(std::string(text)));
    }
    void Optional(std::string_view name, OptionalSlot& slot) override {
        // A present zero is not an absent value, so it is never left out.
        if (!slot.HasValue()) return Put(name, JsonNode());
        Put(name, ValueNode([&](FieldVisitor& writer) { slot.VisitValue("", writer); }), false);
    }
    void Record(std::string_view name, Described& record) override { Put(name, ObjectNode(record)); }
    void Object(std::string_view name, ObjectSlot& slot) override {
        Described* const object = slot.Get();
        const bool leadsBack = object && std::find(_open.begin(), _open.end(), object) != _open.end();
        if (!leadsBack) Put(name, object ? ObjectNode(*object) : JsonNode());
        _leadsBack = leadsBack;
    }
    void Sequence(std::string_view name, SequenceSlot& slot) override {
        if (!slot.IsPresent()) return Put(name, JsonNode());
        JsonNode items = JsonNode::array();
        for (size_t i = 0; i < slot.Count(); ++i) {
            JsonNode item = ValueNode([&](FieldVisitor& writer) { slot.VisitElement(i, writer); });
            if (!std::exchange(_leadsBack, false)) items.push_back(std::move(item));
        }
        Put(name, std::move(items));
    }
    void Table(std::string_view name, TableSlot& slot) override {
        JsonNode entries = JsonNode::object();
        JsonNode* const outer = std::exchange(_node, &entries);
        const bool keepsAll = std::exchange(_keepsAll, true);
        slot.VisitEntries([](const std::string&) {}, *this);
        _node = outer;
        _keepsAll = keepsAll;
        Put(name, std::move(entries));
    }
    void Reference(std::string_view, ReferenceSlot&) override {}

private:
    JsonNode ObjectNode(Described& object) {
        if (_open.size() == deepestNesting) {
            throw DataError("a " + std::string(object.ClassName()) + " lies too deep inside other objects");
        }
        JsonNode node = JsonNode::object();
        _open.push_back(&object);
        JsonNode* const outer = std::exchange(_node, &node);
        const bool keepsAll = std::exchange(_keepsAll, _style.KeepDefaults);
        const JsonNode* const outerDefaults = _defaults;
        _defaults = _style.KeepDefaults ? nullptr : &DefaultsOf(object);
        object.VisitFields(*this);
        _defaults = outerDefaults;
        _keepsAll = keepsAll;
        _node = outer;
        _open.pop_back();
        return node;
    }

    /// What a fresh object of the class looks like, all members included.
    const JsonNode& DefaultsOf(const Described& object) {
        thread_local std::unordered_map<std::type_index, JsonNode> known;
        const auto found = known.find(typeid(object));
        if (found != known.end()) return found->second;
        JsonNode node = JsonNode::object();
        if (const std::shared_ptr<Described> fresh = object.NewOfSameClass()) {
            JsonStyle style = _style;
            style.KeepDefaults = true;
            node = JsonWriter(style).ObjectNode(*fresh);
        }
        return known.emplace(typeid(object), std::move(node)).first->second;
    }

    void Put(std::string_view name, JsonNode value) {
        const bool isTypeDefault = IsTypeDefault(value);
        Put(name, std::move(value), isTypeDefault);
    }

    void Put(std::string_view name, JsonNode value, bool isTypeDefault) {
        if (!_node) {
            _value = std::move(value);
            return;
        }
        const std::string key(name);
        if (!_keepsAll && isTypeDefault) {
            const auto fresh = _defaults->find(key);
            // A null is never written: nothing could read it into a list or number.
            if (value.is_null() || (fresh != _defaults->end() && *fresh == value)) return;
        }
        (*_node)[key] = std::move(value);
    }

    JsonStyle _style;
    JsonNode* _node = nullptr;
    JsonNode _value;
    const JsonNode* _defaults = nullptr;
    bool _keepsAll = false;
    std::vector<Described*> _open;
    /// The object that was shown last was left out, because it is being written already.
    bool _leadsBack = false;
};

}  // namespace

std::string Json::WriteValue(const std::function<void(FieldVisitor&)>& visit, JsonStyle style) {
    return JsonWriter(style).ValueNode(visit).dump(style.Indent, ' ', false,
                                                   JsonNode::error_handler_t::replace);
}

void Json::ReadValue(std::string_view text, const std::function<void(FieldVisitor&)>& visit,
                     std::string_view source, UnknownMembers unknown) {
    JsonReader(std::string(source), unknown).ReadValue(ParseJson(text, source), visit);
}

JsonNode ParseJson(std::string_view text, std::string_view source) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    const auto checkDepth = [&](int depth, JsonNode::parse_event_t, JsonNode&) {
        if (depth > deepestDocument)
            throw DataError(std::string(source) + ": lists and objects lie too deep inside one another");
        return true;
    };
    const auto fail = [&](size_t place, const std::string& reason) -> JsonNode {
        const std::string_view before = text.substr(0, std::min(place, text.size()));
        const auto line = std::count(before.begin(), before.end(), '\n') + 1;
        throw DataError(std::string(source) + ":" + std::to_string(line) + ": " + reason);
    };
    try {
        return JsonNode::parse(text, checkDepth, true, true);
    } catch (const JsonNode::parse_error& error) {
        return fail(error.byte, "broken JSON: " + ReasonOf(error.what()));
    } catch (const JsonNode::out_of_range& error) {
        // "[…] number overflow parsing '1e400'" doesn't say where.
        const std::vector<std::string> parts = Split(error.what(), "'");
        const std::string number = parts.size() > 1 ? parts[1] : "";
        return fail(text.find(number), "the number " + number + " is too large");
    }
}

void JsonReader::Fail(const std::string& what) const { throw DataError(Place() + ": " + what); }

std::string JsonReader::Place() const {
    std::string place = _source;
    for (size_t i = 0; i < _path.size(); ++i) {
        if (i == 0 && !place.empty()) place += ": ";
        if (i > 0 && !_path[i].starts_with('[') && !_path[i].starts_with('/')) place += '.';
        place += _path[i];
    }
    return place;
}

void JsonReader::ReadObject(const JsonNode& node, Described& object) {
    if (!node.is_object()) Fail("an object with members was expected for " + std::string(object.ClassName()));
    const JsonNode::object_t* const outerObject =
        std::exchange(_object, &node.get_ref<const JsonNode::object_t&>());
    const JsonNode* const outerValue = std::exchange(_value, nullptr);
    const size_t outerUsed = std::exchange(_used, 0);
    const size_t outerNext = std::exchange(_nextMember, 0);
    if (++_depth > deepestNesting) Fail("objects lie too deep inside one another");
    object.VisitFields(*this);
    --_depth;
    if (_unknown == UnknownMembers::Refuse && _used < node.size()) {
        // Some member had no field: visit once more to learn which.
        struct Names : FieldWalker {
            std::vector<std::string> Known;
            bool Take(std::string_view name, FieldPlace) override {
                Known.emplace_back(name);
                return true;
            }
        } names;
        object.VisitFields(names);
        for (const auto& [key, member] : node.items()) {
            if (std::find(names.Known.begin(), names.Known.end(), key) == names.Known.end()) {
                Fail(std::string(object.ClassName()) + " has no field \"" + key + "\"");
            }
        }
    }
    _object = outerObject;
    _value = outerValue;
    _used = outerUsed;
    _nextMember = outerNext;
}

void JsonReader::ReadValue(const JsonNode& node, const std::function<void(FieldVisitor&)>& visit) {
    const JsonNode* const outer = std::exchange(_value, &node);
    visit(*this);
    _value = outer;
}

const JsonNode* JsonReader::Find(std::string_view name) {
    if (_value) return _value;
    // Members mostly come in the order of the fields, so the search goes on where the last one ended.
    const size_t count = _object->size();
    for (size_t i = 0; i < count; ++i) {
        const size_t index = (_nextMember + i) % count;
        const auto& [key, member] = _object->begin()[static_cast<std::ptrdiff_t>(index)];
        if (key == name) {
            _nextMember = index + 1;
            ++_used;
            return &member;
        }
    }
    return nullptr;
}

template <class Action>
void JsonReader::With(std::string_view name, Action action) {
    const JsonNode* const node = Find(name);
    if (!node) return;
    // Whatever the action visits inside is not this member itself.
    const JsonNode* const outer = std::exchange(_value, nullptr);
    if (name.empty()) {
        action(*node);
    } else {
        const Step step(*this, std::string(name));
        action(*node);
    }
    _value = outer;
}

double JsonReader::Number(const JsonNode& node) const {
    if (node.is_number()) return node.get<double>();
    if (node.is_string()) {
        const std::string& text = node.get_ref<const std::string&>();
        if (text == "nan" || text == "inf" || text == "-inf") return *ParseDouble(text);
    }
    Fail("a number was expected");
}

template <size_t N>
std::array<float, N> JsonReader::Numbers(const JsonNode& node, const std::string& others) const {
    if (!node.is_array() || node.size() != N)
        Fail("a list of " + others + std::to_string(N) + " numbers was expected");
    std::array<float, N> numbers;
    for (size_t i = 0; i < N; ++i) numbers[i] = static_cast<float>(Number(node[i]));
    return numbers;
}

template <class N>
void JsonReader::Integer(std::string_view name, N& value) {
    With(name, [&](const JsonNode& node) {
        if (node.is_number_integer() && std::in_range<N>(node.get<int64_t>()) &&
            !(node.is_number_unsigned() && !std::in_range<N>(node.get<uint64_t>()))) {
            value = static_cast<N>(node.get<int64_t>());
        } else if (const double number = Number(node);
                   number == std::nearbyint(number) && std::abs(number) < 2e9) {
            value = static_cast<N>(number);
        } else {
            Fail(number == std::nearbyint(number) ? "the number is too large"
                                                  : "a whole number was expected");
        }
    });
}

void JsonReader::Value(std::string_view name, bool& value) {
    With(name, [&](const JsonNode& node) {
        if (!node.is_boolean()) Fail("true or false was expected");
        value = node.get<bool>();
    });
}
void JsonReader::Value(std::string_view name, int32_t& value) { Integer(name, value); }
void JsonReader::Value(std::string_view name, int64_t& value) { Integer(name, value); }
void JsonReader::Value(std::string_view name, float& value) {
    With(name, [&](const JsonNode& node) { value = static_cast<float>(Number(node)); });
}
void JsonReader::Value(std::string_view name, double& value) {
    With(name, [&](const JsonNode& node) { value = Number(node); });
}
void JsonReader::Value(std::string_view name, std::string& value) {
    With(name, [&](const JsonNode& node) {
        if (!node.is_string()) Fail("a text was expected");
        value = node.get<std::string>();
    });
}
void JsonReader::Value(std::string_view name, DateTime& value) {
    With(name, [&](const JsonNode& node) {
        const std::optional<DateTime> date =
            node.is_string() ? DateTime::Parse(node.get<std::string>()) : std::nullopt;
        if (!date && !node.is_null()) Fail("a date was expected");
        value = date.value_or(DateTime());
    });
}
void JsonReader::Value(std::string_view name, Vec2F& value) {
    With(name, [&](const JsonNode& node) {
        const auto [x, y] = Numbers<2>(node);
        value = {x, y};
    });
}
void JsonReader::Value(std::string_view name, Vec3F& value) {
    With(name, [&](const JsonNode& node) {
        if (node.is_array() && node.size() == 2) {
            const auto [x, y] = Numbers<2>(node);
            value = {x, y, 0};
            return;
        }
        const auto [x, y, z] = Numbers<3>(node, "2 or ");
        value = {x, y, z};
    });
}
void JsonReader::Value(std::string_view name, RectF& value) {
    With(name, [&](const JsonNode& node) {
        const auto [x, y, width, height] = Numbers<4>(node);
        value = {x, y, width, height};
    });
}
void JsonReader::Value(std::string_view name, Colour& value) {
    With(name, [&](const JsonNode& node) {
        if (node.is_string()) {
            try {
                value = Colour::FromHex(node.get<std::string>());
            } catch (const FormatError& error) {
                Fail(error.what());
            }
            return;
        }
        const auto [r, g, b, a] = Numbers<4>(node);
        value = {r, g, b, a};
    });
}
void JsonReader::Value(std::string_view name, Curve& value) {
    With(name, [&](const JsonNode& node) {
        if (!node.is_array()) Fail("a list of keys was expected");
        Curve curve;
        for (const JsonNode& key : node) {
            // Time and value alone make a level key: the way between two of them starts and ends gently.
            if (key.is_array() && key.size() == 2) {
                const auto [time, height] = Numbers<2>(key);
                curve.AddKey({time, height});
                continue;
            }
            const auto [time, height, in, out] = Numbers<4>(key, "2 or ");
            curve.AddKey({time, height, in, out});
        }
        value = std::move(curve);
    });
}

void JsonReader::Enumeration(std::string_view name, EnumSlot& slot) {
    With(name, [&](const JsonNode& node) {
        if (node.is_number_integer()) return slot.Set(node.get<int64_t>());
        if (!node.is_string() || !slot.Names()) Fail("the number of an enumeration value was expected");
        const std::string& text = node.get_ref<const std::string&>();
        const std::optional<int64_t> value = slot.Names()->Find(text);
        if (!value) Fail("\"" + text + "\" is no " + std::string(slot.Names()->Type));
        slot.Set(*value);
    });
}

void JsonReader::Optional(std::string_view name, OptionalSlot& slot) {
    With(name, [&](const JsonNode& node) {
        slot.SetHasValue(!node.is_null());
        if (!node.is_null()) ReadValue(node, [&](FieldVisitor& reader) { slot.VisitValue("", reader); });
    });
}

void JsonReader::Record(std::string_view name, Described& record) {
    With(name, [&](const JsonNode& node) { ReadObject(node, record); });
}

void JsonReader::Object(std::string_view name, ObjectSlot& slot) {
    With(name, [&](const JsonNode& node) {
        if (node.is_null()) return slot.Clear();
        ReadObject(node, slot.Create());
    });
}

void JsonReader::Sequence(std::string_view name, SequenceSlot& slot) {
    With(name, [&](const JsonNode& node) {
        // One that is never absent would fail whoever uses it.
        if (node.is_null()) return slot.IsPresent() ? slot.MakeEmpty() : slot.SetAbsent();
        if (!node.is_array()) Fail("a list was expected");
        slot.MakeEmpty();
        for (size_t i = 0; i < node.size(); ++i) {
            const Step step(*this, "[" + std::to_string(i) + "]");
            ReadValue(node[i], [&](FieldVisitor& reader) { slot.Append(reader); });
        }
    });
}

void JsonReader::Table(std::string_view name, TableSlot& slot) {
    With(name, [&](const JsonNode& node) {
        if (!node.is_object()) Fail("a table of keys and values was expected");
        slot.Clear();
        for (const auto& [key, member] : node.items()) {
            const Step step(*this, "[" + key + "]");
            ReadValue(member, [&](FieldVisitor& reader) {
                if (!slot.Insert(key, reader)) Fail("\"" + key + "\" is no key of this table");
            });
        }
    });
}

void JsonReader::Reference(std::string_view name, ReferenceSlot& slot) {
    With(name, [&](const JsonNode& node) {
        if (node.is_null()) return slot.Clear();
        BindReference(node, slot);
    });
}

void JsonReader::BindReference(const JsonNode&, ReferenceSlot& slot) {
    Fail("no reference to a " + std::string(slot.TypeName()) + " can stand here");
}

}  // namespace vaylorn
