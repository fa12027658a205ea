using Battlefield.Audio;
using Battlefield.Forces;
using Battlefield.Match.Tables;
using Battlefield.Strongholds;
using Content.Strongholds.Siege;
using Content.Strongholds.Towers;

namespace Battlefield.Scenes;

/// <summary>
/// Adds aiming and shooting to the weapons on a tower's decks, and lets its archers shoot from up there. It runs after
/// <see cref="TowerFigure"/>, which has raised the tower to its new level.
/// </summary>
[OnlyOne]
[Order(2)]
[Requires(typeof(TowerLook))]
public sealed class TowerArms : Component
{
    private StrongholdLevel levels = null!;
    private TowerLook look = null!;

    /// <summary>Level whose weapons have been armed; -1 for none.</summary>
    private int armedLevel = -1;

    /// <summary>Raised when an engine begins a shot, with its number, its direction, and the seconds until its next shot.</summary>
    public event Action<int, Vector3, float>? ShotBegun;

    /// <summary>Shows a shot that another machine has decided on. No missile is made here.</summary>
    public void ShowShot(int engine, Vector3 aim, float period)
    {
        if (look != null && engine >= 0 && engine < look.Weapons.Count) look.Weapons[engine].Add<RemoteSiegeEngine>().Shoot(aim, period);
    }

    protected override void OnStart() => (levels, look) = (Get<StrongholdLevel>()!, Get<TowerLook>()!);

    protected override void OnUpdate()
    {
        if (levels.CurrentLevel == armedLevel) return;
        look.Level = armedLevel = levels.CurrentLevel;
        Get<ShotStats>()!.ProjectileSpawnPoint = look.Deck;
        for (var i = 0; i < look.Weapons.Count; i++) ArmWeapon(look.Weapons[i], i);
    }

    private void ArmWeapon(SiegeWeapon weapon, int place)
    {
        var animation = weapon.Add<ArtilleryWeaponAnimation>();
        (animation.Mechanism, animation.ReleasePoint) = (weapon.Mechanism, weapon.ReleasePoint);
        animation.Moved += shot =>
        {
            if (shot.IsCycling && shot.Elapsed == 0)
            {
                // The sound contains both the winding and the release, as far apart as they are seen.
                BattleSounds.Instance.OrNull()?.Play(
                    shot.Mechanism == ArtilleryMechanism.Ballista ? "ballistaSounds" : "trebuchetSounds", shot.Transform.Position);
                ShotBegun?.Invoke(place, shot.Transform.Forward, shot.CycleTime);
            }
            if (shot.IsCycling) weapon.Pose(shot.Elapsed, shot.CycleTime);
            else weapon.Rest();
        };
        var deckWeapon = weapon.Add<DeckWeapon>();
        (deckWeapon.ProfileIndex, deckWeapon.ProjectileTemplate, deckWeapon.Flight) =
            (TowerRow.Mounts[look.Level][place], BattleTemplates.Shell(weapon.Mechanism), BattleTemplates.Flight(weapon.Mechanism));
        deckWeapon.Enabled = !SceneSimulation.IsInReplica(deckWeapon);
    }
}
