using Application.Commands;
using Application.Game.Settings;
using Battlefield.Audio;

namespace Battlefield.Match.Shell;

/// <summary>The player's sound setting, which applies to the sounds of whichever scene is open.</summary>
public sealed class SoundSettingsPort(Func<BattleSounds?> resolve) : IAudioSettingsPort
{
    private readonly Func<BattleSounds?> resolve = resolve ?? throw new ArgumentNullException(nameof(resolve));

    public bool IsEnabled => resolve().OrNull() is not { } sounds || sounds.FxEnabled;

    public CommandResult SetEnabled(bool enabled)
    {
        if (resolve().OrNull() is not { } sounds) return CommandResult.Failure(CommandResultCode.Unavailable, "");
        sounds.SetFxEnabled(enabled);
        return CommandResult.Success();
    }
}
