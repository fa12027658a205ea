namespace Engine.Audio;

/// <summary>The ear. The last one switched on hears.</summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Ears = [];

    public static AudioListener? Current => Ears.Count > 0 ? Ears[^1] : null;

    protected override void OnEnable() => Ears.Add(this);

    protected override void OnDisable() => Ears.Remove(this);
}
