namespace Application.Game.Settings;

public sealed record AudioSettingsReadModel(bool Enabled);
