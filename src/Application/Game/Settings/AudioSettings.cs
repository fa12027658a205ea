using Application.Commands;
using Application.Queries;

namespace Application.Game.Settings;

/// <summary>Turns the sound on or off.</summary>
public sealed record SetAudioStateCommand(bool Enabled) : GameCommand;

internal sealed class SetAudioStateHandler(IAudioSettingsPort audio) : ICommandHandler<SetAudioStateCommand>
{
    private readonly IAudioSettingsPort audio = Arguments.Required(audio);

    public CommandResult Handle(SetAudioStateCommand command, CommandContext context) =>
        audio.IsEnabled == command.Enabled ? CommandResult.Success() : audio.SetEnabled(command.Enabled);
}

public sealed record GetAudioSettingsQuery : IQuery<AudioSettingsReadModel>;

internal sealed class GetAudioSettingsHandler(IAudioSettingsPort audio)
    : IQueryHandler<GetAudioSettingsQuery, AudioSettingsReadModel>
{
    private readonly IAudioSettingsPort audio = Arguments.Required(audio);

    public AudioSettingsReadModel Handle(GetAudioSettingsQuery query) => new(audio.IsEnabled);
}

public sealed record AudioSettingsReadModel(bool Enabled);

public interface IAudioSettingsPort
{
    bool IsEnabled { get; }

    CommandResult SetEnabled(bool enabled);
}
