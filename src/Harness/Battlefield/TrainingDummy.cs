using System.Numerics;
using Battlefield.Forces;
using Battlefield.Scenes;
using Content.Armies;

namespace Harness.Battlefield;

/// <summary>A fighter who neither moves nor strikes, and whom no blow brings down.</summary>
internal static class TrainingDummy
{
    private const float Endless = 1e8f, Armour = .25f;

    public static Fighter Spawn(string name, Vector3 at, CombatTeam team, Transform? under = null)
    {
        var made = SceneObject.CreateInactive(name);
        made.Transform.SetParent(under);
        made.Transform.Position = at;
        made.Add<TeamMembership>().InitialTeam = team;
        made.Add<FighterFigure>().Kind = team == CombatTeam.Enemy ? FighterKind.Thrall : FighterKind.Swordsman;
        var fighter = made.Add<Fighter>();
        made.SetActive(true);
        fighter.Health.SetCurrentAndMaxHealth(Endless, Endless);
        fighter.Target.Receiver.ConfigureProtection(Armour, 1);
        fighter.EnterArena();
        fighter.Walker.Stopped = true;
        return fighter;
    }
}
