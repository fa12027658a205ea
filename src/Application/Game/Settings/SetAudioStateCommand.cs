using Application.Commands;

namespace Application.Game.Settings;

/// <summary>Turns the sound on or off.</summary>
public sealed record SetAudioStateCommand(bool Enabled) : GameCommand;

internal sealed class SetAudioStateHandler(IAudioSettingsPort audio) : ICommandHandler<SetAudioStateCommand>
{
    private readonly IAudioSettingsPort audio = Arguments.Required(audio);

    public CommandResult Handle(SetAudioStateCommand command, CommandContext context) =>
        audio.IsEnabled == command.Enabled ? CommandResult.Success() : audio.SetEnabled(command.Enabled);
}
