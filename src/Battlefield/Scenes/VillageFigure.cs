using Battlefield.Forces;
using Content.Strongholds.Marks;
using Content.Strongholds.Village;
using Content.Strongholds.Walls;

namespace Battlefield.Scenes;

/// <summary>Shows a village's damage and owner, whether it is selected, and where its recruits set out.</summary>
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
    private Structure flag = null!;

    protected override void OnStart()
    {
        (village, health, look, selection) = (Get<Village>()!, Get<HealthComponent>()!, Get<VillageLook>()!, EntitySelectionTarget.Ensure(Owner));
        flag = MusterFlag.PutUp(Transform);
        // The player looks north, so he sees the flag from its broad side however the village is turned.
        flag.Transform.Rotation = Quaternion.Identity;
        village.WarriorSpawnPointMarker = flag.Transform;
    }

    protected override void OnUpdate()
    {
        look.Health = health.NormalizedHealth;
        var banner = TeamColours.Of(village.Team);
        if (look.Banner != banner) look.Banner = flag.Banner = banner;
        if (selection.IsSelected == (ring != null)) return;
        if (ring != null) ring.Owner.Destroy();
        ring = selection.IsSelected ? GroundMarks.Select(Transform.Position, WallWidth) : null;
    }
}
