using Battlefield.Forces;
using Battlefield.Hearing;
using Battlefield.Match.Tables;
using Battlefield.Strongholds;
using Content.Strongholds.Siege;
using Content.Strongholds.Towers;

namespace Battlefield.Casting;

/// <summary>
/// Puts the weapons on a tower's decks into the hands of those who aim and shoot them, and lets its archers shoot from up there. Whoever
/// shows the tower has let it rise before.
/// </summary>
[OnlyOne]
[Order(1)]
[Requires(typeof(TowerLook))]
public sealed class TowerArms : Component
{
    private TowerLevelController levels = null!;
    private TowerLook look = null!;
    private int manned = -1;

    protected override void OnStart() => (levels, look) = (Get<TowerLevelController>()!, Get<TowerLook>()!);

    protected override void OnUpdate()
    {
        if (levels.CurrentLevel == manned) return;
        look.Level = manned = levels.CurrentLevel;
        Get<RangedAttackProfileComponent>()!.ProjectileSpawnPoint = look.Deck;
        for (var i = 0; i < look.Weapons.Count; i++) Man(look.Weapons[i], TowerRow.Mounts[look.Level][i]);
    }

    private static void Man(Weapon weapon, int kind)
    {
        var works = weapon.Add<ArtilleryWeaponAnimation>();
        (works.Mechanism, works.ReleasePoint) = (weapon.Mechanism, weapon.ReleasePoint);
        works.Moved += shot =>
        {
            // Its sound has the winding and the release in it, as far apart as they are seen.
            if (shot.IsCycling && shot.Elapsed == 0)
                SoundManager.Instance.OrNull()?.Play(
                    shot.Mechanism == ArtilleryMechanism.Ballista ? "ballistaSounds" : "trebuchetSounds", shot.Transform.Position);
            if (shot.IsCycling) weapon.Pose(shot.Elapsed, shot.CycleTime);
            else weapon.Rest();
        };
        var crew = weapon.Add<TowerArtilleryComponent>();
        (crew.ProfileIndex, crew.ProjectileTemplate, crew.Flight) = (kind, Troops.Shell(weapon.Mechanism), Troops.Flight(weapon.Mechanism));
        crew.Enabled = !SceneSimulation.IsFollowing(crew);
    }
}
