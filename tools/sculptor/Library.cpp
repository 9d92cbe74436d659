#include "tools/sculptor/Library.h"

#include <fstream>
#include <sstream>

namespace
{
constexpr float circle = 2 * glm::pi<float>();

glm::mat4x3 Moved(Vector3 by)
{
    return {Vector3(1, 0, 0), Vector3(0, 1, 0), Vector3(0, 0, 1), by};
}

// Turned about z, then x, then y.
glm::mat4x3 Turned(Vector3 degrees, Vector3 about = Vector3(0))
{
    const Vector3 angles = glm::radians(degrees);
    const Quaternion turn = glm::angleAxis(angles.y, Vector3(0, 1, 0)) * glm::angleAxis(angles.x, Vector3(1, 0, 0)) *
                            glm::angleAxis(angles.z, Vector3(0, 0, 1));
    const glm::mat3 axes = glm::mat3_cast(turn);
    return {axes[0], axes[1], axes[2], about - axes * about};
}

const glm::mat4x3 mirrored{Vector3(-1, 0, 0), Vector3(0, 1, 0), Vector3(0, 0, 1), Vector3(0)};

// "EarR" is "EarL" on the other side.
std::string OtherSide(std::string bone)
{
    if (bone.ends_with('R'))
        bone.back() = 'L';
    else if (bone.ends_with('L'))
        bone.back() = 'R';
    return bone;
}

std::vector<Vector2> Smoothed(const std::vector<Vector2>& points, bool isClosed)
{
    const int count = static_cast<int>(points.size());
    const auto at = [&](int index) { return isClosed ? points[(index + count) % count] : points[std::clamp(index, 0, count - 1)]; };
    std::vector<Vector2> smooth;
    for (int index = 0; index < (isClosed ? count : count - 1); ++index)
        for (const float share : {0.0f, 0.25f, 0.5f, 0.75f})
            smooth.push_back(glm::catmullRom(at(index - 1), at(index), at(index + 1), at(index + 2), share));
    if (!isClosed)
        smooth.push_back(points.back());
    return smooth;
}

// Four numbers a point.
std::vector<float> SmoothedRope(const std::vector<float>& rope)
{
    const int count = static_cast<int>(rope.size()) / 4;
    const auto at = [&](int index) { return glm::make_vec4(&rope[std::clamp(index, 0, count - 1) * 4]); };
    std::vector<float> smooth;
    for (int index = 0; index + 1 < count; ++index)
        for (const float share : {0.0f, 0.25f, 0.5f, 0.75f})
        {
            const Vector4 point = glm::catmullRom(at(index - 1), at(index), at(index + 1), at(index + 2), share);
            smooth.insert(smooth.end(), {point.x, point.y, point.z, point.w});
        }
    smooth.insert(smooth.end(), rope.end() - 4, rope.end());
    return smooth;
}

std::vector<Vector2> HeartOutline(float size)
{
    std::vector<Vector2> outline;
    for (int step = 0; step < 32; ++step)
    {
        const float angle = circle * static_cast<float>(step) / 32, wide = std::sin(angle);
        const float high = 13 * std::cos(angle) - 5 * std::cos(2 * angle) - 2 * std::cos(3 * angle) - std::cos(4 * angle);
        outline.push_back(Vector2(16 * wide * wide * wide, high + 2) * size / 16.0f);
    }
    return outline;
}

std::vector<Vector2> StarOutline(float outer, float inner, int points)
{
    std::vector<Vector2> outline;
    for (int step = 0; step < 2 * points; ++step)
    {
        const float angle = circle * static_cast<float>(step) / static_cast<float>(2 * points);
        outline.push_back(Vector2(std::sin(angle), std::cos(angle)) * (step % 2 == 0 ? outer : inner));
    }
    return outline;
}

const std::set<std::string, std::less<>> shapeWords{"ball",  "limb", "tube",  "box", "ring", "turned",
                                                    "plate", "star", "heart", "pad", "rope"};

// "plate 0 0 0 …" is a shape, "plate #FFFFFF" a surface that somebody called so.
bool IsShape(const Words& words)
{
    return shapeWords.contains(words.Peek()) && words.IsNumber(1);
}
}

Surface& Body::SurfaceOf(std::string_view name)
{
    const auto found = std::ranges::find(surfaces, name, &Surface::name);
    if (found != surfaces.end())
        return *found;
    return surfaces.emplace_back(Surface{.name = std::string(name)});
}

int Body::FindJoint(std::string_view name) const
{
    const auto found = std::ranges::find(joints, name, &Joint::name);
    return found == joints.end() ? -1 : static_cast<int>(found - joints.begin());
}

Library::Library(const std::vector<std::filesystem::path>& folders)
{
    Definition* definition = nullptr;
    for (const std::filesystem::path& folder : folders)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        {
            if (entry.path().extension() != ".clay")
                continue;
            definition = nullptr;
            std::ifstream in(entry.path());
            Line line{.file = entry.path().string()};
            for (std::string text; std::getline(in, text);)
            {
                ++line.number;
                line.words.clear();
                std::istringstream words(text.substr(0, text.find("//")));
                for (std::string word; words >> word;)
                    line.words.push_back(word);
                if (line.words.empty())
                    continue;

                const std::string& first = line.words[0];
                if (first == "colour")
                {
                    Words rest(line);
                    rest.Word();
                    const std::string name = rest.Word(), value = rest.Word();
                    const unsigned long code = std::strtoul(value.c_str() + 1, nullptr, 16);
                    _colours[name] = Vector3(code >> 16 & 255, code >> 8 & 255, code & 255) / 255.0f;
                    _colourFile = line.file;
                }
                else if (first == "model" || first == "part" || first == "skeleton")
                {
                    if (line.words.size() < 2 || _definitions.contains(line.words[1]))
                        line.Fail("each " + first + " needs a name of its own");
                    definition = &_definitions[line.words[1]];
                    definition->kind = first;
                    definition->lines.push_back(line);
                }
                else if (definition != nullptr)
                    definition->lines.push_back(line);
                else
                    line.Fail("a list begins with model, part or skeleton");
            }
        }
}

std::vector<std::string> Library::Models() const
{
    std::vector<std::string> names;
    for (const auto& [name, definition] : _definitions)
        if (definition.kind == "model")
            names.push_back(name);
    return names;
}

std::vector<std::string> Library::Skeletons() const
{
    std::vector<std::string> names;
    for (const auto& [name, definition] : _definitions)
        if (definition.kind == "skeleton")
            names.push_back(name);
    return names;
}

class Library::Reader
{
public:
    Reader(Library& library, Body& body) : _library(library), _body(body) {}

    void Read(const Line& line)
    {
        Words words(line);
        if (_isInClips || words.Peek() == "clip")
        {
            _isInClips = true;
            _body.clips.push_back(line);
        }
        else if (words.Take("like"))
            BuildOn(words);
        else if (words.Take("put"))
            Put(words);
        else if (words.Take("without"))
            while (!words.IsAtEnd())
            {
                const std::string name = words.Word();
                if (std::erase_if(_body.surfaces, [&](const Surface& surface) { return surface.name == name || surface.paints == name; }) ==
                    0)
                    words.Fail("there is no " + name + " to leave out");
            }
        else if (words.Take("bone"))
            AddBone(words);
        else if (words.Take("build"))
            while (!words.IsAtEnd())
                BuildBone(words);
        else if (words.Take("on"))
        {
            _bones = Bones(words);
            if (!words.IsAtEnd())
                AddToSurface(words);
        }
        else if (words.Take("light"))
        {
            const Vector3 place = words.Point();
            const Vector3 colour = ColourOf(words);
            _body.lights.push_back({place, colour, words.Number()});
        }
        else if (words.Take("size"))
            _body.size *= words.Number();
        else if (words.Take("crooked"))
            _body.crooked = words.Number();
        else if (words.Take("detail"))
            _body.detail = words.Number();
        else
            AddToSurface(words);
        if (!_isInClips && !words.IsAtEnd())
            words.Fail("this is not understood: " + words.Peek());
    }

private:
    void BuildOn(Words& words)
    {
        const std::string name = words.Word();
        Body other = _library.Read(name);
        if (!other.skeleton.empty())
            _body.skeleton = other.skeleton;
        std::vector<int> numbers;
        for (const Joint& joint : other.joints)
        {
            if (_body.FindJoint(joint.name) < 0)
                _body.joints.push_back(joint);
            numbers.push_back(_body.FindJoint(joint.name));
        }
        for (Surface& surface : other.surfaces)
        {
            for (Shape& shape : surface.field.shapes)
                for (int& bone : shape.bones)
                    bone = numbers[bone];
            Surface& own = _body.SurfaceOf(surface.name);
            std::ranges::move(own.field.shapes, std::back_inserter(surface.field.shapes));
            own = std::move(surface);
        }
        std::ranges::move(other.lights, std::back_inserter(_body.lights));
        const bool isSkeleton = _library._definitions.at(name).kind == "skeleton";
        std::ranges::move(other.clips, std::back_inserter(isSkeleton ? _body.sharedClips : _body.clips));
        if (_body.sharedClips.empty())
            _body.sharedClips = std::move(other.sharedClips);
        _body.size *= other.size;
        _body.crooked = std::max(_body.crooked, other.crooked);
        _body.detail *= other.detail;
    }

    // Another part as it is, somewhere in this one.
    void Put(Words& words)
    {
        const std::string name = words.Word();
        Body other = _library.Read(name);
        Vector3 at{0}, turn{0};
        float size = other.size;
        bool isMirrored = false;
        std::vector<glm::mat4x3> places{glm::mat4x3(1)};
        std::vector<std::string> bones = _bones;
        while (!words.IsAtEnd() && words.Peek() != "put")
        {
            if (words.Take("at"))
                at = words.Point();
            else if (words.Take("turn"))
            {
                const std::vector<float> angles = words.Numbers();
                turn = angles.size() == 3 ? Vector3(angles[0], angles[1], angles[2]) : Vector3(0, angles.empty() ? 0 : angles[0], 0);
            }
            else if (words.Take("size"))
                size *= words.Number();
            else if (words.Take("on"))
                bones = Bones(words);
            else if (words.Take("mirror"))
                isMirrored = true;
            else if (words.Peek() == "around" || words.Peek() == "row")
                places = Repeated(words, places);
            else
            {
                const std::string surface = words.Word();
                const auto found = std::ranges::find(other.surfaces, surface, &Surface::name);
                if (found == other.surfaces.end())
                    words.Fail(name + " has no " + surface);
                found->colour = ColourOf(words);
            }
        }

        glm::mat4x3 place = Turned(turn);
        for (int axis = 0; axis < 3; ++axis)
            place[axis] *= size;
        place[3] = at;
        for (const glm::mat4x3& repeat : places)
        {
            Place(other, Combine(repeat, place), bones, false);
            if (isMirrored)
                Place(other, Combine(mirrored, Combine(repeat, place)), bones, true);
        }
        if (words.Take("put"))
            Put(words);
    }

    void Place(const Body& other, const glm::mat4x3& place, const std::vector<std::string>& bones, bool isMirrored)
    {
        const std::string prefix = std::to_string(++_putCount) + ".";
        for (const Surface& surface : other.surfaces)
        {
            Surface& copy = _body.surfaces.emplace_back(surface);
            copy.name = prefix + surface.name;
            if (!copy.paints.empty())
                copy.paints = prefix + copy.paints;
            copy.cell *= glm::length(place[0]);
            copy.detail *= other.detail;
            for (Shape& shape : copy.field.shapes)
            {
                shape.Place(place);
                shape.blend *= glm::length(place[0]);
                shape.bones = BoneNumbers(bones, isMirrored);
                shape.Finish();
            }
        }
        for (LightData light : other.lights)
        {
            light.Position = place * Vector4(light.Position, 1);
            light.Reach *= glm::length(place[0]);
            _body.lights.push_back(light);
        }
    }

    void AddBone(Words& words)
    {
        Joint joint{.name = words.Word()};
        if (!words.IsNumber())
            joint.parent = words.Word();
        if (!joint.parent.empty() && _body.FindJoint(joint.parent) < 0)
            words.Fail("there is no bone " + joint.parent);
        joint.place = words.Point();
        bool isMirrored = false;
        while (!words.IsAtEnd())
        {
            if (words.Take("soft"))
            {
                joint.soft = words.Number();
                joint.tip = words.Point();
            }
            else if (words.Take("hidden"))
                joint.isHidden = true;
            else if (words.Take("mirror"))
                isMirrored = true;
            else
                words.Fail("this is not understood: " + words.Peek());
        }
        SetJoint(joint);
        if (isMirrored)
        {
            joint.name = OtherSide(joint.name);
            joint.parent = OtherSide(joint.parent);
            joint.place.x = -joint.place.x;
            joint.tip.x = -joint.tip.x;
            SetJoint(joint);
        }
    }

    void SetJoint(const Joint& joint)
    {
        if (const int known = _body.FindJoint(joint.name); known >= 0)
            _body.joints[known] = joint;
        else
            _body.joints.push_back(joint);
    }

    // "Leg 1 .9 1": both legs, when there is no bone that is called so.
    void BuildBone(Words& words)
    {
        const std::string name = words.Word();
        const Vector3 build = words.Point();
        bool isFound = false;
        for (Joint& joint : _body.joints)
            if (joint.name == name || joint.name == name + "R" || joint.name == name + "L")
            {
                joint.build *= build;
                isFound = true;
            }
        if (!isFound)
            words.Fail("there is no bone " + name);
    }

    std::vector<std::string> Bones(Words& words)
    {
        std::vector<std::string> bones;    // "ArmR+HandR"
        std::istringstream names(words.Word());
        for (std::string name; std::getline(names, name, '+');)
            bones.push_back(name);
        if (bones[0] == "all")    // of them: what stands still
            bones.clear();
        BoneNumbers(bones, false, &words);
        return bones;
    }

    std::vector<int> BoneNumbers(const std::vector<std::string>& bones, bool isMirrored, const Words* words = nullptr) const
    {
        std::vector<int> numbers;
        for (const std::string& bone : bones)
        {
            int number = _body.FindJoint(isMirrored ? OtherSide(bone) : bone);
            if (number < 0 && isMirrored)
                number = _body.FindJoint(bone);
            if (number < 0 && words != nullptr)
                words->Fail("there is no bone " + bone);
            numbers.push_back(std::max(number, 0));
        }
        return numbers;
    }

    Vector3 ColourOf(Words& words) const
    {
        const std::string word = words.Word();
        if (word[0] == '#' && word.size() == 7)
        {
            const unsigned long code = std::strtoul(word.c_str() + 1, nullptr, 16);
            return Vector3(code >> 16 & 255, code >> 8 & 255, code & 255) / 255.0f;
        }
        const auto found = _library._colours.find(word);
        if (found == _library._colours.end())
            words.Fail("there is no colour " + word);
        _library._filesRead.insert(_library._colourFile);
        return found->second;
    }

    void AddToSurface(Words& words)
    {
        if (!IsShape(words))
            _surface = words.Word();
        if (_surface.empty())
            words.Fail("a shape needs a surface");
        Surface* surface = &_body.SurfaceOf(_surface);
        bool hasColour = false;
        while (!words.IsAtEnd())
        {
            if (words.Take("glow"))
                surface->glow = words.Number();
            else if (words.Take("cell"))
                surface->cell = words.Number();
            else if (words.Take("fine"))
                surface->detail *= words.Number();
            else if (words.Take("paints"))
                surface->paints = words.Word();
            else if (words.Take("face"))
                surface->isFace = true;
            else if (words.Take("on"))
                _bones = Bones(words);
            else if (IsShape(words))
                AddShape(words, surface->field);
            else if (!hasColour)
            {
                surface->colour = ColourOf(words);
                hasColour = true;
            }
            else    // the next one begins
            {
                _surface = words.Word();
                surface = &_body.SurfaceOf(_surface);
                hasColour = false;
            }
        }
    }

    void AddShape(Words& words, Field& field)
    {
        const std::string kind = words.Word();
        std::vector<Shape> shapes(1);
        Shape& shape = shapes[0];
        std::vector<float> rope;
        std::vector<Vector2> profile;
        if (kind == "rope")
        {
            rope = words.Numbers();
            if (rope.size() < 8 || rope.size() % 4 != 0)
                words.Fail("a rope needs points of four numbers: x y z radius");
        }
        else
            shape.first = words.Point();

        if (kind == "ball")
        {
            shape.kind = Shape::Kind::Ball;
            const float radius = words.Number();
            shape.second = Vector3(radius);
            if (words.IsNumber())
            {
                shape.second.y = words.Number();
                shape.second.z = words.Number();
            }
        }
        else if (kind == "limb")
        {
            shape.kind = Shape::Kind::Limb;
            shape.second = words.Point();
            shape.radii = Vector2(words.Number());
            if (words.IsNumber())
                shape.radii.y = words.Number();
        }
        else if (kind == "box" || kind == "pad")
        {
            shape.kind = kind == "box" ? Shape::Kind::Box : Shape::Kind::Pad;
            shape.second = words.Point();
            shape.corner = words.IsNumber() ? words.Number() : glm::compMin(shape.second) * 0.5f;
        }
        else if (kind == "ring")
        {
            shape.kind = Shape::Kind::Ring;
            shape.radii.x = words.Number();
            shape.radii.y = words.Number();
        }
        else if (kind == "tube")    // a limb with flat ends
        {
            shape.kind = Shape::Kind::Turned;
            const Vector3 from = shape.first, axis = words.Point() - from;
            const float length = glm::length(axis), radius = words.Number(), end = words.IsNumber() ? words.Number() : radius;
            const float corner = words.IsNumber() ? words.Number() : std::min({radius, end, length * 0.5f}) * 0.35f;
            shape.corner = corner;
            profile = {{0, corner}, {radius - corner, corner}, {end - corner, length - corner}, {0, length - corner}};
            shape.first = Vector3(0);
            const glm::mat3 axes = glm::mat3_cast(glm::rotation(Vector3(0, 1, 0), axis / length));
            shape.Place({axes[0], axes[1], axes[2], from});
        }
        else if (kind == "turned")
        {
            shape.kind = Shape::Kind::Turned;
            const std::vector<float> numbers = words.Numbers();
            for (size_t index = 0; index + 1 < numbers.size(); index += 2)
                profile.emplace_back(numbers[index], numbers[index + 1]);
            if (profile.size() < 2 || numbers.size() % 2 != 0)
                words.Fail("what is turned needs pairs of radius and height");
        }
        else if (kind == "plate")
        {
            shape.kind = Shape::Kind::Plate;
            shape.radii.x = words.Number();
            const std::vector<float> numbers = words.Numbers();
            for (size_t index = 0; index + 1 < numbers.size(); index += 2)
                shape.outline.emplace_back(numbers[index], numbers[index + 1]);
            if (shape.outline.size() < 3 || numbers.size() % 2 != 0)
                words.Fail("a plate needs its half depth and pairs of right and up");
        }
        else if (kind == "star")
        {
            shape.kind = Shape::Kind::Plate;
            const float outer = words.Number(), inner = words.Number();
            shape.radii.x = words.Number();
            shape.outline = StarOutline(outer, inner, words.IsNumber() ? static_cast<int>(words.Number()) : 5);
        }
        else if (kind == "heart")
        {
            shape.kind = Shape::Kind::Plate;
            shape.outline = HeartOutline(words.Number());
            shape.radii.x = words.Number();
        }

        bool isSoft = false, isMirrored = false;
        std::vector<glm::mat4x3> places{glm::mat4x3(1)};
        while (!words.IsAtEnd() && !IsShape(words) && words.Peek() != "on")
        {
            if (words.Take("k"))
                shape.blend = words.Number();
            else if (words.Take("corner"))
                shape.corner = words.Number();
            else if (words.Take("cut"))
                shape.use = Shape::Use::Cut;
            else if (words.Take("keep"))
                shape.use = Shape::Use::Keep;
            else if (words.Take("soft"))
                isSoft = true;
            else if (words.Take("sides"))
                shape.sides = static_cast<int>(words.Number());
            else if (words.Take("turn"))
                shape.Place(Turned(words.Point(), shape.first));
            else if (words.Take("mirror"))
                isMirrored = true;
            else if (words.Peek() == "around" || words.Peek() == "row" || words.Peek() == "sown")
                places = Repeated(words, places);
            else
                words.Fail("this is not understood: " + words.Peek());
        }

        if (!profile.empty())    // both halves of it, so that the axis is no edge
        {
            if (isSoft)
                profile = Smoothed(profile, false);
            shape.outline = profile;
            for (const Vector2& point : profile | std::views::reverse)
                shape.outline.emplace_back(-point.x, point.y);
        }
        else if (isSoft)
            shape.outline = Smoothed(shape.outline, true);

        if (!rope.empty())
        {
            if (isSoft)
                rope = SmoothedRope(rope);
            shape.kind = Shape::Kind::Limb;
            shapes.assign(rope.size() / 4 - 1, shape);
            for (size_t link = 0; link < shapes.size(); ++link)
            {
                const float* point = &rope[link * 4];
                shapes[link].first = {point[0], point[1], point[2]};
                shapes[link].second = {point[4], point[5], point[6]};
                shapes[link].radii = {point[3], point[7]};
                if (link > 0 && shape.use == Shape::Use::Add)
                    shapes[link].blend = std::min(point[3], point[7]);
            }
        }

        for (const glm::mat4x3& place : places)
            for (const bool isOther : {false, true})
                for (Shape copy : shapes)
                {
                    if (isOther && !isMirrored)
                        break;
                    copy.Place(isOther ? Combine(mirrored, place) : place);
                    copy.bones = BoneNumbers(_bones, isOther);
                    copy.Finish();
                    field.shapes.push_back(copy);
                }
    }

    // around 5: in a circle about the upright axis; around 5 X Z: about another one
    // row 4 X Y Z: each so far from the one before
    // sown 30 SURFACE: all over another surface, standing on it
    std::vector<glm::mat4x3> Repeated(Words& words, const std::vector<glm::mat4x3>& places)
    {
        const std::string way = words.Word();
        const int count = static_cast<int>(words.Number());
        std::vector<glm::mat4x3> repeats;
        if (way == "around")
        {
            Vector3 about{0};
            if (words.IsNumber())
            {
                about.x = words.Number();
                about.z = words.Number();
            }
            for (int index = 0; index < count; ++index)
                repeats.push_back(Turned({0, 360 * static_cast<float>(index) / static_cast<float>(count), 0}, about));
        }
        else if (way == "row")
        {
            const Vector3 step = words.Point();
            for (int index = 0; index < count; ++index)
                repeats.push_back(Moved(step * static_cast<float>(index)));
        }
        else
            repeats = Sown(words, count);

        std::vector<glm::mat4x3> all;
        for (const glm::mat4x3& repeat : repeats)
            for (const glm::mat4x3& place : places)
                all.push_back(Combine(repeat, place));
        return all;
    }

    std::vector<glm::mat4x3> Sown(Words& words, int count) const
    {
        const std::string name = words.Word();
        const auto ground = std::ranges::find(_body.surfaces, name, &Surface::name);
        if (ground == _body.surfaces.end())
            words.Fail("there is no " + name + " to sow on");
        const float least = words.Take("above") ? words.Number() : -1e6f;

        const auto [from, to] = ground->field.Bounds();
        const Vector3 middle = (from + to) * 0.5f;
        const float far = glm::length(to - from) * 0.5f;
        std::vector<glm::mat4x3> places;
        for (int index = 0; index < count; ++index)
        {
            const float up = 1 - 2 * (static_cast<float>(index) + 0.5f) / static_cast<float>(count);
            const float angle = 2.39996f * static_cast<float>(index), aside = std::sqrt(1 - up * up);
            const Vector3 direction(aside * std::cos(angle), up, aside * std::sin(angle));
            Vector3 point = middle + direction * far;
            for (int step = 0; step < 64; ++step)
                point -= direction * ground->field.Distance(point) * 0.8f;
            if (std::abs(ground->field.Distance(point)) > 0.01f || point.y < least)
                continue;
            const Vector3 normal = glm::normalize(ground->field.Gradient(point, 0.002f));
            const glm::mat3 axes = glm::mat3_cast(glm::rotation(Vector3(0, 1, 0), normal));
            places.push_back({axes[0], axes[1], axes[2], point});
        }
        return places;
    }

    Library& _library;
    Body& _body;
    std::string _surface;
    std::vector<std::string> _bones;
    int _putCount = 0;
    bool _isInClips = false;
};

Body Library::Read(const std::string& name)
{
    const auto found = _definitions.find(name);
    if (found == _definitions.end())
        throw std::runtime_error("there is no model, part or skeleton " + name);

    Body body;
    Reader reader(*this, body);
    const std::vector<Line>& lines = found->second.lines;
    _filesRead.insert(lines[0].file);
    if (found->second.kind == "skeleton")
        body.skeleton = name;
    for (const Line& line : lines | std::views::drop(1))
        reader.Read(line);
    return body;
}
