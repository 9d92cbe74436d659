#include "tools/sculptor/Clips.h"

namespace
{
constexpr float rate = 30;    // samples per second in a finished clip

// The ways in which a clip can move a bone: three rotations in degrees, three offsets in metres and three scales. The rotations are applied
// about z, then x, then y. README.md describes their directions.
const std::vector<std::string_view> channels{"x", "y", "z", "right", "up", "forward", "wide", "tall", "deep"};

// The values of one channel during a clip.
struct Curve
{
    std::vector<std::pair<float, float>> keys;    // time in seconds, and value

    // Returns the value at the given time. The curve is smooth and passes through all keys. It never overshoots them, so it is flat between
    // two equal keys.
    float At(float time, float length, bool isLooping) const
    {
        const int count = static_cast<int>(keys.size());
        if (count == 1)
            return keys[0].second;
        // A curve whose last key is at the very end doesn't loop, because no time is left to interpolate back to the first key.
        isLooping &= keys.back().first < length;
        const auto key = [&](int index) -> std::pair<float, float>
        {
            if (!isLooping)
                return keys[std::clamp(index, 0, count - 1)];
            const int round = index < 0 ? -1 : index / count;
            const auto [when, value] = keys[(index + count) % count];
            return {when + static_cast<float>(round) * length, value};
        };
        int next = static_cast<int>(std::ranges::upper_bound(keys, time, {}, &std::pair<float, float>::first) - keys.begin());
        if (!isLooping && (next == 0 || next == count))
            return key(next).second;

        const auto slope = [&](int index)
        {
            const auto [fromTime, from] = key(index - 1);
            const auto [atTime, at] = key(index);
            const auto [toTime, to] = key(index + 1);
            if ((at - from) * (to - at) <= 0)
                return 0.0f;
            const float before = (at - from) / (atTime - fromTime), after = (to - at) / (toTime - atTime);
            return 2 * before * after / (before + after);
        };
        const auto [fromTime, from] = key(next - 1);
        const auto [toTime, to] = key(next);
        const float span = toTime - fromTime, share = (time - fromTime) / span;
        const float rest = 1 - share;
        return from * (1 + 2 * share) * rest * rest + to * (3 - 2 * share) * share * share +
               span * (slope(next - 1) * share * rest * rest - slope(next) * share * share * rest);
    }
};

// A clip, as defined in a .clay file.
struct Motion
{
    std::string name;
    std::string face;    // facial expression during the clip: "Smile" plays the FaceSmile clip; empty for the default
    float length = 1;    // seconds
    bool isLooping = false;
    bool isShared = false;                          // true for a clip of the skeleton; MakeClips skips it, but other clips can copy it
    std::map<std::pair<int, int>, Curve> curves;    // keyed by bone and index in `channels`
    std::vector<ClipEvent> events;
};

// How a bone is rotated, moved and scaled at one moment, relative to the rest pose.
struct Stance
{
    Vector3 turn{0};    // degrees
    Vector3 move{0};    // metres
    Vector3 scale{1};

    Quaternion Rotation() const
    {
        const Vector3 angles = glm::radians(turn);
        return glm::angleAxis(angles.y, Vector3(0, 1, 0)) * glm::angleAxis(angles.x, Vector3(1, 0, 0)) *
               glm::angleAxis(angles.z, Vector3(0, 0, 1));
    }
};

class ClipReader
{
public:
    explicit ClipReader(const Body& body) : _body(&body) {}

    // Reads a line that begins or continues a clip. `isShared` is true for the skeleton's clips.
    void Read(const Line& line, bool isShared)
    {
        Words words(line);
        if (words.Take("clip"))
        {
            const std::string name = words.Word();
            if (const auto known = std::ranges::find(motions, name, &Motion::name); known != motions.end())
            {
                _overridden = *known;
                motions.erase(known);
            }
            motions.push_back({.name = name, .length = words.Number(), .isShared = isShared});
        }
        Motion& motion = motions.back();
        while (!words.IsAtEnd())
        {
            if (words.Take("loop"))
                motion.isLooping = true;
            else if (words.Take("face"))
            {
                motion.face = words.Word();
                if (std::ranges::find(motions, "Face" + motion.face, &Motion::name) == motions.end())
                    words.Fail("expected an earlier clip Face" + motion.face + ", found none");
            }
            else if (words.Take("like"))
                CopyCurves(motion, words);
            else if (words.Take("event"))
            {
                const float time = words.Number();
                motion.events.push_back({time, words.Word()});
            }
            else
                Move(motion, words);
        }
    }

    std::vector<Motion> motions;

private:
    // Reads "like": copies the curves of an earlier clip, stretched to the length of this one.
    void CopyCurves(Motion& motion, Words& words) const
    {
        const std::string name = words.Word();
        const auto known = std::ranges::find(motions, name, &Motion::name);
        const Motion& other = known == motions.end() || name == motion.name ? _overridden : *known;
        if (other.name != name)
            words.Fail("expected an earlier clip after like, found " + name);
        const float pace = motion.length / other.length;
        for (auto [place, curve] : other.curves)
        {
            for (auto& [time, value] : curve.keys)
                time *= pace;
            motion.curves[place] = curve;
        }
    }

    // Reads how a bone moves: its name, then channels with their values.
    void Move(Motion& motion, Words& words) const
    {
        const std::string name = words.Word();
        const int bone = _body->FindJoint(name), right = _body->FindJoint(name + "R"), left = _body->FindJoint(name + "L");
        if (bone < 0 && (right < 0 || left < 0))
            words.Fail("expected a bone, found " + name);

        bool hasChannel = false;
        while (!words.IsAtEnd())
        {
            const std::string channel = words.Peek();
            const bool isSize = channel == "size" || channel == "squash";
            const auto number = static_cast<int>(std::ranges::find(channels, channel) - channels.begin());
            if (!isSize && number == static_cast<int>(channels.size()))
                break;
            words.Word();
            hasChannel = true;

            Curve curve = ReadCurve(motion, words);
            const bool isOpposite = words.Take("opposite");
            const auto set = [&](int joint, int axis, const Curve& values) { motion.curves[{joint, axis}] = values; };
            const auto setAll = [&](int joint, Curve values)
            {
                if (!isSize)
                    return set(joint, number, values);
                set(joint, 7, values);
                if (channel == "squash")    // keeps the volume: the flatter the bone, the wider it is
                    for (auto& [time, value] : values.keys)
                        value = 1 / std::sqrt(value);
                set(joint, 6, values);
                set(joint, 8, values);
            };
            if (bone >= 0)
            {
                setAll(bone, curve);
                continue;
            }
            setAll(right, curve);
            if (!isSize && (number == 1 || number == 2 || number == 3))
                for (auto& [time, value] : curve.keys)
                    value = -value;
            if (isOpposite)
            {
                for (auto& [time, value] : curve.keys)
                    time = std::fmod(time + motion.length / 2, motion.length);
                std::ranges::sort(curve.keys);
            }
            setAll(left, curve);
        }
        if (!hasChannel)
            words.Fail("expected a motion of " + name + ", such as x, up or size, found " +
                       (words.IsAtEnd() ? "the end of the line" : words.Peek()));
    }

    // Reads the values of a curve, which are either evenly spaced or given with their times in seconds: "0 .5:30 1.2:0".
    static Curve ReadCurve(const Motion& motion, Words& words)
    {
        Curve curve;
        bool isTimed = false;
        while (words.IsNumber() || words.Peek().find(':') != std::string::npos)
        {
            const std::string word = words.Word();
            const size_t colon = word.find(':');
            isTimed |= colon != std::string::npos;
            const float time = colon == std::string::npos ? 0 : std::strtof(word.c_str(), nullptr);
            curve.keys.emplace_back(time, std::strtof(word.c_str() + (colon == std::string::npos ? 0 : colon + 1), nullptr));
        }
        if (curve.keys.empty())
            words.Fail("expected at least one value, found " + (words.IsAtEnd() ? "the end of the line" : words.Peek()));
        const float steps = static_cast<float>(curve.keys.size()) - (motion.isLooping ? 0 : 1);
        if (!isTimed)
            for (size_t index = 0; index < curve.keys.size(); ++index)
                curve.keys[index].first = steps > 0 ? motion.length * static_cast<float>(index) / steps : 0;
        return curve;
    }

    const Body* _body;
    Motion _overridden;    // the last clip to be overridden by a new one of the same name; "like" can still copy it
};

// Secondary motion: soft bones lag behind their parent bones, and keep swinging when the parents stop.
class Trail
{
public:
    explicit Trail(const Body& body) : _body(&body), _tips(body.joints.size()), _speeds(body.joints.size(), Vector3(0)) {}

    // Advances the soft bones by `seconds`. Returns the rotation of each bone, relative to its parent.
    std::vector<Quaternion> Follow(const std::vector<Stance>& stances, float seconds)
    {
        std::vector<glm::mat4x3> places;
        std::vector<Quaternion> turns;
        for (size_t index = 0; index < stances.size(); ++index)
        {
            const Joint& joint = _body->joints[index];
            const int parent = _body->FindJoint(joint.parent);
            const glm::mat4x3 base = parent < 0 ? glm::mat4x3(1) : places[parent];
            const Vector3 origin =
                base * Vector4(joint.place - (parent < 0 ? Vector3(0) : _body->joints[parent].place) + stances[index].move, 1);
            Quaternion turn = stances[index].Rotation();
            if (joint.soft > 0)
                turn = Swing(index, base, origin, turn, seconds);
            const glm::mat3 axes = glm::mat3(base) * glm::mat3_cast(turn);
            const Vector3 scale = stances[index].scale;
            places.push_back({axes[0] * scale.x, axes[1] * scale.y, axes[2] * scale.z, origin});
            turns.push_back(turn);
        }
        _isMoving = true;
        return turns;
    }

private:
    // Advances a soft bone by `seconds`, and returns its rotation. A spring pulls the tip of the bone to where a stiff bone would hold it.
    Quaternion Swing(size_t index, const glm::mat4x3& base, Vector3 origin, Quaternion turn, float seconds)
    {
        const Joint& joint = _body->joints[index];
        const Vector3 wanted = origin + glm::mat3(base) * (turn * (joint.tip - joint.place));
        Vector3 &tip = _tips[index], &speed = _speeds[index];
        if (!_isMoving)
            tip = wanted;
        const float pull = 6 / std::pow(joint.soft, 0.8f);
        constexpr int steps = 4;
        for (int step = 0; step < steps; ++step)
        {
            speed += ((wanted - tip) * pull * pull - speed * pull * 0.7f) * (seconds / steps);
            tip += speed * (seconds / steps);
        }
        const Vector3 from = glm::normalize(wanted - origin), to = glm::normalize(tip - origin);
        const float angle = std::acos(std::clamp(glm::dot(from, to), -1.0f, 1.0f)), most = std::min(joint.soft * 1.6f, 0.9f);
        const Quaternion swing =
            glm::slerp(Quaternion(1, 0, 0, 0), glm::rotation(from, to), most * std::tanh(angle / most) / std::max(angle, 0.001f));
        glm::mat3 axes(base);
        for (int axis = 0; axis < 3; ++axis)
            axes[axis] = glm::normalize(axes[axis]);
        const Quaternion parent = glm::quat_cast(axes);
        return glm::normalize(glm::inverse(parent) * swing * parent * turn);
    }

    const Body* _body;
    std::vector<Vector3> _tips, _speeds;    // position and velocity of each soft bone's tip
    bool _isMoving = false;                 // false until the first step, which places the tips
};

// Stores the values of a track in the form that TrackData expects: no values if the bone stays in its rest pose, and only one value if all
// are equal.
template <class Value>
void Store(std::vector<Value>& into, const std::vector<Value>& values, Value rest)
{
    const auto isLike = [](const Value& one, const Value& other)
    {
        float difference = 0;
        for (int part = 0; part < one.length(); ++part)
            difference = std::max(difference, std::abs(one[part] - other[part]));
        return difference < 0.0005f;
    };
    if (std::ranges::all_of(values, [&](const Value& value) { return isLike(value, rest); }))
        return;
    const bool isSteady = std::ranges::all_of(values, [&](const Value& value) { return isLike(value, values[0]); });
    into.assign(values.begin(), isSteady ? values.begin() + 1 : values.end());
}

// Returns the finished clip, with all curves sampled and the motion of soft bones added.
ClipData Bake(const Body& body, const Motion& motion)
{
    const int steps = std::max(1, static_cast<int>(std::lround(motion.length * rate)));
    const auto stancesAt = [&](int step)
    {
        std::vector<Stance> stances(body.joints.size());
        for (size_t index = 0; index < stances.size(); ++index)
            if (body.joints[index].isHidden)
                stances[index].scale = Vector3(0);
        const float time = motion.length * static_cast<float>(step) / static_cast<float>(steps);
        for (const auto& [place, curve] : motion.curves)
        {
            Stance& stance = stances[place.first];
            const float value = curve.At(time, motion.length, motion.isLooping);
            (place.second < 3 ? stance.turn : place.second < 6 ? stance.move : stance.scale)[place.second % 3] = value;
        }
        return stances;
    };

    // Play a loop several times first, until the motion of the soft bones repeats as well.
    Trail trail(body);
    const float seconds = motion.length / static_cast<float>(steps);
    const int rounds = motion.isLooping ? 1 + static_cast<int>(4 / motion.length) : 0;
    for (int step = 0; step < rounds * steps; ++step)
        trail.Follow(stancesAt(step % steps), seconds);

    const int kept = motion.isLooping ? steps : steps + 1;
    std::vector<std::vector<Quaternion>> rotations(body.joints.size());
    std::vector<std::vector<Vector3>> moves(body.joints.size()), scales(body.joints.size());
    for (int step = 0; step < kept; ++step)
    {
        const std::vector<Stance> stances = stancesAt(step);
        const std::vector<Quaternion> turns = trail.Follow(stances, seconds);
        for (size_t index = 0; index < stances.size(); ++index)
        {
            rotations[index].push_back(turns[index]);
            moves[index].push_back(stances[index].move);
            scales[index].push_back(stances[index].scale);
        }
    }

    ClipData clip{.Name = motion.name,
                  .Length = motion.length,
                  .Rate = static_cast<float>(steps) / motion.length,
                  .IsLooping = motion.isLooping,
                  .Events = motion.events,
                  .Face = motion.face};
    for (size_t index = 0; index < body.joints.size(); ++index)
    {
        TrackData track{.Bone = body.joints[index].name};
        Store(track.Rotations, rotations[index], Quaternion(1, 0, 0, 0));
        Store(track.Positions, moves[index], Vector3(0));
        Store(track.Scales, scales[index], Vector3(body.joints[index].isHidden ? 0 : 1));
        if (!track.Rotations.empty() || !track.Positions.empty() || !track.Scales.empty())
            clip.Tracks.push_back(std::move(track));
    }
    return clip;
}
}

std::vector<ClipData> MakeClips(const Body& body)
{
    ClipReader reader(body);
    for (const Line& line : body.sharedClips)
        reader.Read(line, true);
    for (const Line& line : body.clips)
        reader.Read(line, false);
    std::vector<ClipData> clips;
    for (const Motion& motion : reader.motions)
        if (!motion.isShared)
            clips.push_back(Bake(body, motion));
    return clips;
}
