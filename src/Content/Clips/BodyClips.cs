using Content.Motion;

namespace Content.Clips;

/// <summary>All animations of one kind of body.</summary>
public sealed record BodyClips(string Name, params Clip[] Clips)
{
    public Clip this[string name] => Clips.First(clip => clip.Name == name);
}
