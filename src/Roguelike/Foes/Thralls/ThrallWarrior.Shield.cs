namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    /// <summary>Degrees to either side that a shield covers.</summary>
    private const float ShieldArc = 75;

    /// <summary>Degrees a second at which its bearer turns.</summary>
    private const float ShieldTurn = 120;

    /// <summary>Shares of damage that get past a shield: of light blows, and of arrows and knives.</summary>
    private const float ShieldLeak = .2f, PierceLeak = .05f;

    private SceneObject? shieldVisual;
    private float turnBeforeShield;
    private bool clangLogged;

    public bool IsShielded => Kind == FoeKind.Shield;

    /// <summary>Whether the thrall stands still behind his shield, as he must for it to protect him.</summary>
    public bool ShieldBraced => !IsAttacking && !IsWindingUp && Clock.Now >= runningUntil;

    /// <summary>Returns the share of a blow's damage that gets past a shield.</summary>
    public static float ShieldShare(bool shielded, bool braced, float degreesOffFacing, bool heavyBlow, DamageKind kind) =>
        !shielded || !braced || degreesOffFacing > ShieldArc ? 1
        : kind == DamageKind.Pierce ? PierceLeak
        : heavyBlow ? 1
        : ShieldLeak;

    public float MitigateFrom(Vector3 attackerPosition, CombatTargetComponent? attacker, Blow blow) =>
        (ability != null ? ability.TakenFactor : 1) * ShieldFrom(attackerPosition, blow.IsHeavy, blow.Kind);

    public void RaiseShield()
    {
        turnBeforeShield = TurnSpeed;
        // The thrall turns more slowly, so that heroes can get around him.
        TurnSpeed = ShieldTurn;
        if (Rig == null) return;
        shieldVisual = FighterTemplates.Shield.Spawn(At, Transform.Rotation);
        shieldVisual.Name = "Shield";
        Rig.HoldShield(shieldVisual.Transform, carried: false);
    }

    /// <summary>Breaks the thrall's shield.</summary>
    public void Sunder()
    {
        if (IsDead || !IsShielded) return;
        kind = FoeKind.Thrall;
        TurnSpeed = turnBeforeShield;
        if (shieldVisual != null)
        {
            var at = shieldVisual.Transform.Position;
            JuiceKit.PlayWoodBreak(at, .9f);
            DamagePopup.SpawnText(at + Vector3.UnitY * .4f, "SUNDERED", new(.95f, .75f, .45f));
            shieldVisual.Destroy();
        }
        Log.Info("[Roguelike] shield sundered");
    }

    private float ShieldFrom(Vector3 attackerPosition, bool heavyBlow, DamageKind kind)
    {
        var toAttacker = OffsetTo(attackerPosition);
        if (IsDead || toAttacker.LengthSquared() < 1e-4f) return 1;
        var share = ShieldShare(IsShielded, ShieldBraced, Angles.Between(Forward, toAttacker), heavyBlow, kind);
        if (share >= 1) return 1;
        var at = Self != null ? Self.AimPoint.Position : At + Vector3.UnitY * 1.4f;
        JuiceKit.PlayEverywhere("SHIELDED", at, new(.72f, .78f, .85f));
        if (!clangLogged) Log.Info(LogMarkers.ShieldHeld);
        clangLogged = true;
        return share;
    }
}
