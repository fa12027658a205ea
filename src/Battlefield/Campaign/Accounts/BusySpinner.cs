namespace Battlefield.Campaign;

/// <summary>Turns an image slowly while something loads.</summary>
internal sealed class BusySpinner : Component
{
    private const float Speed = 40;

    protected override void OnUpdate() => Get<Box>()!.Rotation = (float)(-Clock.RealNow * Speed % 360);
}
