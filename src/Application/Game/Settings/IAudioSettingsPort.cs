using Application.Commands;

namespace Application.Game.Settings;

public interface IAudioSettingsPort
{
    bool IsEnabled { get; }

    CommandResult SetEnabled(bool enabled);
}
