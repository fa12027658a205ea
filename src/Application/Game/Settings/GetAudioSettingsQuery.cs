using Application.Queries;

namespace Application.Game.Settings;

public sealed record GetAudioSettingsQuery : IQuery<AudioSettingsReadModel>;

internal sealed class GetAudioSettingsHandler(IAudioSettingsPort audio)
    : IQueryHandler<GetAudioSettingsQuery, AudioSettingsReadModel>
{
    private readonly IAudioSettingsPort audio = Arguments.Required(audio);

    public AudioSettingsReadModel Handle(GetAudioSettingsQuery query) => new(audio.IsEnabled);
}
