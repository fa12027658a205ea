namespace Battlefield.Hud;

/// <summary>What an ability's button shows.</summary>
/// <param name="Cooldown">1 right after its use, 0 when it is ready.</param>
public readonly record struct AbilityState(float Cooldown = 0, string Seconds = "", bool Selected = false)
{
    public bool Ready => Cooldown <= 0;
}
