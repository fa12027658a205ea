using Battlefield.Forces;
using Content.Strongholds.Marks;
using Content.Strongholds.Village;

namespace Battlefield.Scenes;

/// <summary>Shows a village's damage and owner, and whether it is selected.</summary>
[OnlyOne]
[Requires(typeof(VillageLook))]
public sealed class VillageFigure : Component
{
    /// <summary>Metres across the outer wall.</summary>
    private const float WallWidth = 30;

    private Village village = null!;
    private EntitySelectionTarget selection = null!;
    private GroundMark? ring;
    private HealthComponent health = null!;
    private VillageLook look = null!;

    protected override void OnStart() =>
        (village, health, look, selection) = (Get<Village>()!, Get<HealthComponent>()!, Get<VillageLook>()!, EntitySelectionTarget.Ensure(Owner));

    protected override void OnUpdate()
    {
        look.Health = health.NormalizedHealth;
        var banner = TeamColours.Of(village.Team);
        if (look.Banner != banner) look.Banner = banner;
        if (selection.IsSelected == (ring != null)) return;
        if (ring != null) ring.Owner.Destroy();
        ring = selection.IsSelected ? GroundMarks.Select(Transform.Position, WallWidth) : null;
    }
}
