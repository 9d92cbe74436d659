#include "engine/layout/Template.h"

#include "engine/base/Content.h"
#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"
#include "engine/base/Value.h"
#include "engine/layout/Styles.h"

namespace
{
std::map<std::string, std::unique_ptr<Template>, std::less<>> templates;

bool IsBeingParsed(std::string_view name)
{
    const auto found = templates.find(name);
    return found != templates.end() && !found->second;
}

std::vector<std::string> Words(std::string_view text)
{
    std::vector<std::string> words;
    while (!text.empty())
    {
        const size_t end = std::min(text.find(' '), text.size());
        if (end > 0)
            words.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return words;
}

// Returns the part of an invalid attribute to quote in the error message. In a list with valid and invalid entries, this is the first
// invalid one; otherwise, it is the whole text.
std::string InvalidPart(std::string_view text, const FieldKind& kind)
{
    std::vector<std::string> parts;
    ParseValue(text, parts);
    const auto isValid = [&](const std::string& part) { return kind.read(part) != nullptr; };
    const auto invalid = std::ranges::find_if_not(parts, isValid);
    return invalid == parts.end() || std::ranges::none_of(parts, isValid) ? std::string(text) : *invalid;
}

// Returns the element itself or, if a style has added it, the element of the layout file to which it was added.
pugi::xml_node WrittenElement(pugi::xml_node node)
{
    while (node && node.offset_debug() <= 0)
        node = node.parent();
    return node;
}

std::string CannotBeRead(std::string_view name, std::string_view text, const std::string& expected)
{
    return Format("{0}=\"{1}\" cannot be read", name, text) + (expected.empty() ? "" : ": expected " + expected);
}
}

const Template* Template::Find(std::string_view name)
{
    if (const auto found = templates.find(name); found != templates.end())
        return found->second.get();

    const std::optional<std::string> text = Content::Read("layouts/" + std::string(name) + ".xml");
    if (!text)
        return nullptr;

    std::unique_ptr<Template>& added = templates[std::string(name)];    // `nullptr` while the file is being parsed, see IsBeingParsed
    added.reset(new Template(name, *text));
    for (const LayoutProblem& problem : added->Problems())
        MyDebug::LogError("> Layout: " + problem.file + ":" + std::to_string(problem.line) + ": " + problem.message);
    return added.get();
}

void Template::ForgetAll()
{
    templates.clear();
    Styles::Forget();
}

// --- Parsing ---

Template::Template(std::string_view name, const std::string& text) : _name(name), _text(text)
{
    pugi::xml_document document;
    if (const pugi::xml_parse_result result = document.load_string(text.c_str()); !result)
    {
        _problems.push_back({_name, LineAt(text, result.offset), result.description()});
        return;
    }

    // While the file is being parsed, each element has an inactive example object. The classes of its components determine which attributes
    // the element can have, and which Refs can refer to it.
    Object* examples = World::Create("examples");
    examples->SetActive(false);
    Read(document.document_element(), nullptr, examples);
    World::Destroy(examples);

    for (const auto& [component, field, id, line] : _references)
    {
        if (const auto target = _ids.find(id); target != _ids.end())
        {
            _elementBindings.push_back({component, field, target->second});
            _unboundIds.erase(id);
        }
        else
            _problems.push_back({_name, line, std::string(field->name) + "=\"" + id + "\": no element of this file has this id"});
    }
    for (const auto& [id, line] : _unboundIds)
        _problems.push_back({_name, line, "id=\"" + id + "\": no class above this element has a Ref with this name in its LAYOUT"});
    std::ranges::sort(_problems, {}, &LayoutProblem::line);
}

int Template::LineOf(pugi::xml_node node) const
{
    return LineAt(_text, WrittenElement(node).offset_debug());
}

void Template::Report(pugi::xml_node node, const std::string& message)
{
    // The mistake can be in the style or, if a placeholder like "$text" passed it on, in the layout.
    const pugi::xml_node written = WrittenElement(node);
    const std::string origin = written == node ? "" : Format(" (in the {0} that content/styles adds to {1})", node.name(), written.name());
    _problems.push_back({_name, LineOf(node), message + origin});
}

void Template::Read(pugi::xml_node node, const Reading* above, Object* exampleParent)
{
    const std::string kind = node.name();
    if (!Styles::Apply(node))
        Report(node, "there is no style " + std::string(node.attribute("style").value()) + " for " + kind);

    const int index = static_cast<int>(_elements.size());
    Element element;
    element.parent = above ? above->element : -1;
    element.firstComponent = _componentCount;
    element.name = node.attribute("name").as_string(node.attribute("id").as_string(above ? kind.c_str() : _name.c_str()));

    // If there is a layout file named after the class, the element is created from that file.
    Object* example = nullptr;
    if (above && kind != _name && Layout::Exists(kind))
    {
        if (IsBeingParsed(kind))
            return Report(node, kind + " contains " + _name + ", so " + _name + " can't contain " + kind);
        if (node.attribute("class"))
            Report(node,
                   Format("class=\"{0}\" has no effect here: the classes of {1} are in {1}.xml", node.attribute("class").value(), kind));
        element.nested = kind;
        example = Layout::Create(kind, exampleParent);

        // Start with the values from the element's layout file, because its attributes may override only some of them: y="5" keeps x and z.
        element.isActive = example->IsActive();
        element.position = example->LocalPosition();
        element.angles = example->LocalAngles();
        element.scale = example->LocalScale();
    }
    else
    {
        std::vector<const LayoutClass*> classes;
        if (const LayoutClass* named = LayoutClass::Find(kind))
            classes.push_back(named);
        else if (kind != "Object" && kind != "Scene")
            Report(node, "there is no class " + kind + " with LAYOUT");

        for (const std::string& name : Words(node.attribute("class").value()))
        {
            const LayoutClass* named = LayoutClass::Find(name);
            if (!named || !named->kind.make)
                Report(node, "there is no class " + name + " with LAYOUT and a default constructor");
            else if (classes.size() == 1 && classes[0]->IsBaseOf(*named))
                classes[0] = named;    // a subclass replaces its base class: <Popup class="PopupMsgBox"> has one component, not two
            else
                classes.push_back(named);
        }

        example = World::Create(element.name, exampleParent);
        for (const LayoutClass* layoutClass : classes)
        {
            if (!layoutClass->kind.make)
            {
                Report(node, layoutClass->name + " is abstract: expected a subclass in the attribute `class`");
                continue;
            }
            element.components.push_back(layoutClass->kind.make);
            example->Add(layoutClass->kind.make());
        }
    }

    const Reading reading{index, example, example->Components(), above};
    _componentCount += static_cast<int>(reading.components.size());
    _elements.push_back(std::move(element));

    for (const pugi::xml_attribute attribute : node.attributes())
        if (!ReadAttribute(attribute, reading, node))
            Report(node, kind + " has no field " + attribute.name() + " in its LAYOUT");
    if (const pugi::xml_attribute id = node.attribute("id"))
        Bind(id.value(), reading, node);

    for (const pugi::xml_node child : node.children())
        if (child.type() == pugi::node_element)
            Read(child, &reading, example);
}

bool Template::ReadAttribute(pugi::xml_attribute attribute, const Reading& reading, pugi::xml_node node)
{
    const std::string_view name = attribute.name(), text = attribute.value();
    Element& element = _elements[reading.element];
    const auto read = [&](auto& value)
    {
        if (!ParseValue(text, value))
            Report(node, CannotBeRead(name, text, ExpectedText<std::remove_reference_t<decltype(value)>>()));
        element.hasTransform = true;
        return true;
    };

    if (name == "id" || name == "name" || name == "class" || name == "style")
        return true;
    if (name == "tag")
        return element.tag = text, true;
    if (name == "active")
        return read(element.isActive);
    if (name == "x")
        return read(element.position.x);
    if (name == "y")
        return read(element.position.y);
    if (name == "z")
        return read(element.position.z);
    if (name == "position")
        return read(element.position);
    if (name == "angles")
        return read(element.angles);
    if (name == "turn")
        return read(element.angles.z);
    if (name == "scale" && text.find(' ') == text.npos)
    {
        read(element.scale.x);
        element.scale = Vector3(element.scale.x);
        return true;
    }
    if (name == "scale")
        return read(element.scale);
    if (name == "layer")
        return read(element.layer.emplace());

    for (size_t index = 0; index < reading.components.size(); ++index)
    {
        const LayoutMember* member = LayoutClass::MemberOf(*reading.components[index], name);
        const int component = element.firstComponent + static_cast<int>(index);
        if (!member || !member->field)
            continue;

        const FieldKind& kind = member->kind();
        if (kind.read)
        {
            if (std::shared_ptr<const void> value = kind.read(text))
                element.values.push_back({component, member, std::move(value)});
            else
                Report(node, CannotBeRead(name, InvalidPart(text, kind), kind.expected()));
        }
        else if (kind.hold)
            _references.emplace_back(component, member, std::string(text), LineOf(node));
        else
            BindAction(component, member, attribute, reading, node);
        return true;
    }
    return false;
}

// Binds an Action to the function that `attribute` names, such as "OnTab(2)". Looks for the function on the same element first, then on its
// parent, and so on.
void Template::BindAction(int component, const LayoutMember* action, pugi::xml_attribute attribute, const Reading& reading,
                          pugi::xml_node node)
{
    const std::string_view text = attribute.value();
    const size_t bracket = text.find('(');
    const std::string_view functionName = text.substr(0, bracket);
    const std::string argument(bracket == text.npos ? "" : text.substr(bracket + 1, text.size() - bracket - 2));
    for (const Reading* from = &reading; from; from = from->above)
        for (size_t index = 0; index < from->components.size(); ++index)
        {
            const LayoutMember* function = LayoutClass::MemberOf(*from->components[index], functionName);
            if (!function || !function->call)
                continue;
            if (!function->call(nullptr, argument))
                Report(node, CannotBeRead(attribute.name(), text, "an argument that the function accepts"));
            const int target = _elements[from->element].firstComponent + static_cast<int>(index);
            _actionBindings.push_back({component, action, target, function, argument});
            return;
        }
    Report(node, "no class on or above this element has a function " + std::string(functionName) + " in its LAYOUT");
}

void Template::Bind(std::string_view id, const Reading& reading, pugi::xml_node node)
{
    _ids.emplace(id, reading.element);
    for (const Reading* above = reading.above; above; above = above->above)
        for (size_t index = 0; index < above->components.size(); ++index)
        {
            const LayoutMember* field = LayoutClass::MemberOf(*above->components[index], id);
            if (!field || !field->field || !field->kind().hold)
                continue;
            if (!field->kind().accepts(*reading.example))
                Report(node, LayoutClass::Of(*above->components[index])->name + "." + std::string(id) +
                                 " cannot refer to this element, which has no component of the Ref's class");
            else
                _elementBindings.push_back({_elements[above->element].firstComponent + static_cast<int>(index), field, reading.element});
            return;
        }
    if (reading.above)
        _unboundIds.emplace(id, LineOf(node));
}

// --- Instantiation ---

Object* Template::Create(Object* parent) const
{
    if (_elements.empty())
        return World::Create(_name, parent);

    Object* root = nullptr;
    std::optional<World::BuildScope> building;
    std::vector<Object*> objects;
    std::vector<Component*> components;
    objects.reserve(_elements.size());
    components.reserve(_componentCount);

    for (const Element& element : _elements)
    {
        Object* above = element.parent < 0 ? parent : objects[element.parent];
        Object* object = nullptr;
        if (element.nested.empty())
        {
            object = World::Create(element.name, above);
            if (!root)
                building.emplace(object);
            for (const auto& make : element.components)
            {
                Component* component = make();
                object->Add(component);
                components.push_back(component);
            }
        }
        else
        {
            object = Layout::Create(element.nested, above);
            for (Component* component : object->Components())
                components.push_back(component);
            object->name = element.name;
        }
        root = root ? root : object;
        objects.push_back(object);

        if (element.layer)
            object->layer = *element.layer;
        if (!element.tag.empty())
            object->SetTag(element.tag);
        if (element.hasTransform)
        {
            object->SetLocalPosition(element.position);
            object->SetLocalAngles(element.angles);
            object->SetLocalScale(element.scale);
            object->SetActive(element.isActive);
        }
        for (const auto& [component, field, value] : element.values)
            field->kind().set(field->field(*components[component]), value.get());
    }

    for (const ElementBinding& binding : _elementBindings)
        binding.field->kind().hold(binding.field->field(*components[binding.component]), objects[binding.element]);
    for (const ActionBinding& binding : _actionBindings)
    {
        const Ref<Component> target(components[binding.target]);
        *static_cast<Action*>(binding.action->field(*components[binding.component])) =
            Action([target, function = binding.function, argument = binding.argument] { function->call(&*target, argument); });
    }
    return root;
}
