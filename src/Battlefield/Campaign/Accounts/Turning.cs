namespace Battlefield.Campaign;

/// <summary>Turns slowly for as long as something is on its way.</summary>
internal sealed class Turning : Component
{
    private const float Speed = 40;

    protected override void OnUpdate() => Get<Box>()!.Turn = (float)(-Clock.RealNow * Speed % 360);
}
