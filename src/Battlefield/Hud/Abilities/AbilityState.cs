namespace Battlefield.Hud;

/// <summary>What an ability's button shows. Its default is that of an ability which the match doesn't know.</summary>
/// <param name="Cooldown">1 right after its use, 0 when it is ready.</param>
/// <param name="Seconds">How long it still rests.</param>
public readonly record struct AbilityState(bool Ready, bool Selected = false, float Cooldown = 0, int Seconds = 0);
