#include "game/devtools/TraceCommand.h"

#include "engine/app/HeadlessPlayer.h"
#include "engine/base/Format.h"
#include "engine/layout/Layout.h"

#include <ostream>

namespace
{
std::string FormatVector(Vector3 vector)
{
    return Format("new Vector3({0:F1}f, {1:F1}f, {2:F1}f)", vector.x, vector.y, vector.z);
}

std::string NameWithoutSpaces(const Object& object)
{
    std::string name = object.name;
    std::ranges::replace(name, ' ', '_');
    return name;
}
}

std::string TraceTransform(const Object& parent)
{
    std::string text;
    for (const Object* child : parent.Children() | std::views::reverse)
        text += NameWithoutSpaces(*child) + " > " + FormatVector(child->Position()) + ", " + FormatVector(child->Angles()) + ", " +
                FormatVector(child->Scale()) + "\n";
    return text;
}

std::string AllChildOutputs(const Object& parent)
{
    std::string text;
    for (const Object* child : parent.Children() | std::views::reverse)
    {
        std::string name = NameWithoutSpaces(*child);
        std::erase_if(name, [](char letter) { return letter == '(' || letter == ')'; });
        text += name + "," + FormatVector(child->Position()) + "," + FormatVector(child->Angles()) + "," +
                FormatVector(child->LocalScale()) + "\n";
    }
    return text;
}

int TraceCommand(const Options& options, std::string_view firstScene, std::ostream& out)
{
    HeadlessPlayer player(options.Get("--scene", firstScene), DateTime{2026, 12, 24, 20, 0, 0}.ToTicks(), options.Get("--profile"));
    player.Advance(std::atof(options.Get("--after", "1").c_str()));
    if (options.Has("--open"))
    {
        Layout::Create(options.Get("--open"));
        player.Advance(1);
    }
    const std::string name = options.Get("--trace");
    const Object* parent = FindObject(name);
    if (parent)
        out << TraceTransform(*parent) << '\n' << AllChildOutputs(*parent);
    else
        out << "--trace: there is no object " << name << " in this scene\n";
    return parent ? 0 : 1;
}
