namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    private readonly Stamina stamina = new();
    // Game time at which the guard was raised. A parry needs a fresh press, so it sets this back.
    private double guardPressedAt = LongAgo;
    // Game time from which raising the guard cancels the hero's present action.
    private double guardCancelFrom = double.PositiveInfinity;
    // Whether the player has turned the view since he raised the guard.
    private bool guardFollowsView;

    public bool IsGuarding => lastCommands.Guard && !Kit.FightsFromHiding && !IsDodging && !actionLocked;

    /// <summary>
    /// Whether the hero has used up his stamina, until enough of it is back. He can still hold up his guard, but it only softens blows
    /// from the front.
    /// </summary>
    public bool GuardBroken { get; set; }

    /// <summary>Share of the stamina that is left, as the bar shows it. For an abrek, who has no guard, it is that of his knives.</summary>
    public float StaminaFraction { get; set; } = 1;

    public float MaxStamina => Stats.MaxStamina;

    /// <summary>Parries a blow, blocks it at the cost of stamina, or lets it through.</summary>
    public float MitigateFrom(Vector3 attackerPosition, CombatTargetComponent? attacker, Blow blow)
    {
        var toAttacker = Ground.Flat((attacker != null ? attacker.Position : attackerPosition) - At);
        var angle = toAttacker.LengthSquared() < 1e-4f ? 0 : Angles.Between(Forward, toAttacker);
        var guarding = IsGuarding;
        // Behind a large shield it is only a heavy blow.
        if (blow.IsUnblockable && guarding
            && GuardRules.ShieldTakesUnblockable(Kit.Bash, UltimateBoss.Of(attacker) is { BreaksLargeShields: true }, angle, Kit.GuardArc))
            blow = blow with { IsUnblockable = false, IsHeavy = true };
        var foe = FoeKind.Of(attacker);
        var giant = foe is { IsGiant: true };
        var thrall = attacker != null ? attacker.Get<ThrallWarrior>() : null;
        var swordGiant = attacker != null ? attacker.Get<SeskaMoves>() : null;
        // What the block will cost.
        var kind = blow.IsUnblockable ? BlowKind.Unblockable
            : giant ? BlowKind.Giant
            : blow.IsHeavy || foe is { Elite: true } ? BlowKind.Elite
            : BlowKind.Thrall;
        var heavy = blow.IsHeavy || giant;
        var parryable = !blow.IsUnblockable && (thrall != null && !heavy || swordGiant != null);
        var result = GuardRules.Resolve(guarding, angle, (float)(Clock.Now - guardPressedAt), parryable, heavy, Kit.GuardArc);
        if (result == GuardResult.Parry)
        {
            Parry(thrall, swordGiant);
            return 0;
        }
        var fromBehind = false;
        if (result == GuardResult.None)
        {
            if (!guarding || GuardBroken || stamina.Left <= 0) return 1;
            // The guard is up but turned elsewhere. It stops the blow all the same, for twice the stamina.
            fromBehind = true;
            result = heavy ? GuardResult.HeavyBlock : GuardResult.Block;
        }
        return Block(result, kind, fromBehind, blow.Damage);
    }

    /// <summary>Shows and plays that the guard was broken.</summary>
    public void PlayGuardBreakFx()
    {
        var at = At + Vector3.UnitY * 1.6f;
        JuiceKit.PlayClang(at);
        JuiceKit.PlayShatter(at);
        var flash = Get<HitFlash>();
        if (flash != null) flash.Flash();
        DamagePopup.SpawnText(at, "GUARD BROKEN", new(1, .35f, .25f));
    }

    /// <summary>Blocks a blow, and returns the share of its damage that gets through.</summary>
    private float Block(GuardResult result, BlowKind blow, bool fromBehind, float damage)
    {
        var staminaBefore = stamina.Left;
        var broken = GuardBroken;
        var costScale = Kit.BlockCostScale * Stats.BlockCostMultiplier;
        var damageShare = stamina.Block(result, blow, fromBehind, costScale, ref broken);
        if (blow == BlowKind.Unblockable)
        {
            Log.Info($"[Roguelike] unblockable blow lands through the guard: {damage:F0}");
            return damageShare;
        }
        JuiceKit.PlayEverywhere(SharedSound.Block, At + Vector3.UnitY * 1.2f);
        if (stamina.Left < staminaBefore)
            Log.Info(
                $"[Roguelike] stamina block cost {staminaBefore - stamina.Left:F1} ({blow}, {stamina.Left:F0}/{MaxStamina:F0} left)"
                + (fromBehind ? ", from behind" : ""));
        if (broken && !GuardBroken)
        {
            GuardBroken = true;
            PlayGuardBreakFx();
            Log.Info("[Roguelike] guard broken");
        }
        return damageShare;
    }

    private void Parry(ThrallWarrior? thrall, SeskaMoves? swordGiant)
    {
        // One press parries once.
        guardPressedAt = LongAgo;
        if (thrall != null) thrall.Falter(.8f);
        if (swordGiant != null) swordGiant.Parried();
        GrantCounterWindow(1.5f);
        FeelOwn(hitstop: .08f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        CoopFx.Show(CoopFx.Kind.Parry, At + Vector3.UnitY * 1.6f);
        Log.Info(LogMarkers.Parry);
    }

    private void UpdateGuardInput(in PlayerCommands commands)
    {
        if (!commands.Guard) return;
        var isRaised = !lastCommands.Guard;
        // An abrek can't block. The same button throws his smoke, which hides him.
        if (Kit.FightsFromHiding)
        {
            if (isRaised) TryVanish();
            return;
        }
        if (actionLocked && Clock.Now >= guardCancelFrom)
        {
            CancelActiveAttack();
            isRaised = true;
        }
        if (!isRaised) return;
        guardPressedAt = Clock.Now;
        if (!actionLocked && !IsDodging) FaceNearestEnemy(maxRange: 3.5f, maxAngle: 180);
        JuiceKit.PlayEverywhere(SharedSound.GuardRaise, At + Vector3.UnitY * 1.2f);
    }

    private void TickStamina()
    {
        var canRaiseAgain = stamina.Recover(MaxStamina, Stats.StaminaRegenMultiplier, IsGuarding);
        if (GuardBroken && canRaiseAgain)
        {
            GuardBroken = false;
            Log.Info("[Roguelike] guard recovered");
        }
        StaminaFraction = MaxStamina > 0 ? stamina.Left / MaxStamina : 0;
    }

    /// <summary>Keeps the hero facing where he raised the guard, until his player turns the view.</summary>
    private void TurnGuardTowardView(float viewYawDelta)
    {
        if (!IsGuarding)
        {
            guardFollowsView = false;
            return;
        }
        guardFollowsView |= MathF.Abs(viewYawDelta) > .01f;
        var wanted = LockedTarget != null ? Ground.Flat(LockedTarget.Position - At)
            : guardFollowsView ? ViewRelative(CameraYaw, Vector2.UnitY)
            : default;
        if (wanted.LengthSquared() >= 1e-4f) TurnToward(wanted, TurnSpeed);
    }
}
