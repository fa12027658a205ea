using Content.Motion;

namespace Content.Clips;

/// <summary>Everything that one kind of body can do.</summary>
public sealed record Rig(string Name, params Clip[] Clips)
{
    public Clip this[string name] => Clips.First(clip => clip.Name == name);
}
