using Battlefield.Hearing;
using Battlefield.Match.Tables;
using Battlefield.Strongholds;
using Content.Strongholds.Siege;
using Content.Strongholds.Towers;

namespace Battlefield.Casting;

/// <summary>Puts the weapons that are seen on a tower's decks into the hands of those who aim and shoot them.</summary>
internal static class Arms
{
    /// <summary>Mans all weapons that nobody serves yet.</summary>
    public static void Man(TowerLook look)
    {
        for (var i = 0; i < look.Weapons.Count; i++)
            if (look.Weapons[i].Get<TowerArtilleryComponent>() == null) Man(look.Weapons[i], TowerRow.Mounts[look.Level][i]);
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
        weapon.Add<GunCrew>();
        var crew = weapon.Add<TowerArtilleryComponent>();
        (crew.ProfileIndex, crew.ProjectileTemplate, crew.Flight) = (kind, Troops.Shell(weapon.Mechanism), Troops.Flight(weapon.Mechanism));
    }
}
