/*
 * Builds a motionless fighter for either team, whose health of a hundred million outlasts ordinary
 * blows.
 */
using System.Numerics;
using Battlefield.Forces;
using Battlefield.Scenes;
using Content.Armies;

namespace Harness.Battlefield;

/// <summary>A fighter who neither moves nor strikes, and whom no blow brings down.</summary>
internal static class TrainingDummy
{
    private const float DummyHealth = 1e8f, Armour = .25f;

    public static Fighter Spawn(string name, Vector3 position, CombatTeam team, Transform? parent = null)
    {
        // Team and kind are set while the object is still inactive, so that they are already
        // chosen when it is switched on. Health and protection follow only after that, so keep
        // this order.
        var dummy = SceneObject.CreateInactive(name);
        dummy.Transform.SetParent(parent);
        dummy.Transform.Position = position;
        dummy.Add<TeamMembership>().InitialTeam = team;
        dummy.Add<FighterFigure>().Kind = team == CombatTeam.Enemy ? FighterKind.Thrall : FighterKind.Swordsman;
        var fighter = dummy.Add<Fighter>();
        dummy.SetActive(true);
        fighter.Health.SetCurrentAndMaxHealth(DummyHealth, DummyHealth);
        fighter.Target.Receiver.ConfigureProtection(Armour, 1);
        fighter.EnterArena();
        fighter.Walker.Stopped = true;
        return fighter;
    }
}
