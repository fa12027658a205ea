using Battlefield.Forces;
using Content.Strongholds.Village;

namespace Battlefield.Casting;

/// <summary>Shows how a village fares.</summary>
[OnlyOne]
[Requires(typeof(VillageLook))]
public sealed class VillageFigure : Component
{
    private Village village = null!;
    private HealthComponent health = null!;
    private VillageLook look = null!;

    protected override void OnStart() => (village, health, look) = (Get<Village>()!, Get<HealthComponent>()!, Get<VillageLook>()!);

    protected override void OnUpdate()
    {
        look.Health = health.NormalizedHealth;
        var banner = Banners.Of(village.Team);
        if (look.Banner != banner) look.Banner = banner;
    }
}
