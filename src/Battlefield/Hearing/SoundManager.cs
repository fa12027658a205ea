using Engine.Audio;

namespace Battlefield.Hearing;

/// <summary>All that is heard of a battle, and the player's switch for it.</summary>
[OnlyOne]
public sealed class SoundManager : Component
{
    /// <summary>The sounds of the present scene.</summary>
    public static SoundManager? Instance { get; private set; }

    public bool FxEnabled { get; private set; } = true;

    public void ToggleFx() => SetFxEnabled(!FxEnabled);

    public void SetFxEnabled(bool enabled) => FxEnabled = enabled;

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }
}
