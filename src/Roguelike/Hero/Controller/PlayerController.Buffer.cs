namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Seconds that a press waits until the hero is free.</summary>
    private const float InputBufferWindow = .3f;

    /// <summary>Seconds that a press for an ability waits once the hero is free: as long as a bowman's quick shot takes.</summary>
    private const float AbilityBufferWindow = BowShot.QuickDrawSeconds + BowShot.RecoverySeconds;

    /// <summary>
    /// Seconds between two blows that follow each other at once. Waiting for the ends of frames cost so much at 60 frames a second, for
    /// which the fights are balanced.
    /// </summary>
    private const float BlowPauseSeconds = 1 / 30f;

    /// <summary>Seconds by which a roll may begin too early to be perfect, and yet break off a blow.</summary>
    private const float DangerMargin = .15f;

    /// <summary>A bit for each slot of the ability bar.</summary>
    private const int AllSlots = 0b11_1111;

    // The press that waits until the hero is free: what was pressed, when, where the stick pointed, and for which ability.
    private BufferedAction buffered;
    private double bufferedAt;
    private Vector2 bufferedMove;
    private int bufferedAbilitySlot;
    // Whether the press that waits has already pushed foes back.
    private bool hasPushed;
    // Whether a heavy blow was pressed after the ability that waits.
    private bool heavyFollows;
    private Routine? activeAttack;
    // Game time at which the hero's last blow ends with its recovery, and from which his bow is drawn far enough to shoot.
    private double blowEnds, looseFrom;

    private enum BufferedAction
    {
        None, Light, Heavy, Dodge, Ability,
    }

    /// <summary>
    /// Seconds by which a blow that follows another at once begins too late, or too early if negative. The blow makes up for them, so that
    /// heroes strike equally often at any frame rate.
    /// </summary>
    private float BlowDelaySeconds
    {
        get
        {
            var since = (float)(Clock.Now - blowEnds);
            var followsAtOnce = since >= 0 && since <= MathF.Max(2 * Clock.Delta, BlowPauseSeconds);
            return followsAtOnce ? since - BlowPauseSeconds : 0;
        }
    }

    /// <summary>Whether a press for a roll waits that could begin now, were the hero free.</summary>
    private bool CanRollNow => buffered == BufferedAction.Dodge && !BufferExpired && DodgeReady();

    /// <summary>Whether a roll would have to wait too long for the bow to be drawn far enough to shoot.</summary>
    private bool DrawOutlastsRoll => IsDrawingBow && !inRecovery && looseFrom > bufferedAt + InputBufferWindow && CanRollNow;

    /// <summary>Whether a ring of fire or a blow of which the ground warns would hit the hero before he has struck and rolled away.</summary>
    private bool DangerComesFirst =>
        Clock.Now >= guardCancelFrom
        && (FireRingWave.Arriving(At, ahead: 1.5f) || DangerMarkerPulse.AnyLands(At, within: Kit.PerfectDodgeWindow + DangerMargin));

    /// <summary>Whether the player still holds back a heavy blow, which he may give up for a roll.</summary>
    private bool HoldsBack => lastCommands.HeavyHeld && holdsHeavy;

    /// <summary>Whether the ability that waits should begin now: while the hero recovers from a blow, holds one back or aims his bow.</summary>
    private bool AbilityComesFirst =>
        buffered == BufferedAction.Ability && !BufferExpired
        && (inRecovery || lastCommands.HeavyHeld && Clock.Now >= guardCancelFrom && (holdsHeavy || IsDrawingBow))
        && Abilities.OrNull()?.CanUse(bufferedAbilitySlot) == true;

    private bool BufferExpired => Clock.Now > bufferedAt + (buffered == BufferedAction.Ability ? AbilityBufferWindow : InputBufferWindow);

    private void BufferPress(in PlayerCommands commands)
    {
        var action = commands.Dodge ? BufferedAction.Dodge
            : (commands.AbilityPresses & AllSlots) != 0 ? BufferedAction.Ability
            : commands.HeavyAttack ? BufferedAction.Heavy
            : commands.LightAttack ? BufferedAction.Light
            : BufferedAction.None;
        // A heavy blow or a whirlwind takes longer than a press waits. A roll that only waits for its end isn't lost, nor to the next click.
        var rollFollows = actionLocked && CanRollNow;
        if (rollFollows || buffered == BufferedAction.Ability && actionLocked) bufferedAt = Clock.Now;
        if (rollFollows && action is BufferedAction.Light or BufferedAction.Heavy) return;
        // Players keep striking while they press an ability.
        if (action is BufferedAction.Light or BufferedAction.Heavy && buffered == BufferedAction.Ability && !BufferExpired
            && Abilities.OrNull()?.CanUse(bufferedAbilitySlot) == true)
        {
            heavyFollows |= action == BufferedAction.Heavy;
            return;
        }
        if (action == BufferedAction.Ability) bufferedAbilitySlot = BitOperations.TrailingZeroCount(commands.AbilityPresses);
        if (action != BufferedAction.None)
        {
            (buffered, bufferedAt, bufferedMove, heavyFollows) = (action, Clock.Now, commands.Move, false);
            hasPushed = action == BufferedAction.Heavy && IsGuarding;
        }
        if (buffered != BufferedAction.Heavy) return;
        // A press doesn't expire while its button is held. One that has pushed strikes only if it outlasts the guard.
        if (commands.HeavyHeld) bufferedAt = Clock.Now;
        else if (hasPushed) buffered = BufferedAction.None;
    }

    private void TryConsumeBuffer()
    {
        if (buffered == BufferedAction.None) return;
        if (BufferExpired)
        {
            buffered = BufferedAction.None;
            return;
        }
        if (buffered == BufferedAction.Dodge)
        {
            if (!DodgeReady()) return;
            buffered = BufferedAction.None;
            Run(DodgeRoutine(bufferedMove));
            // A bowman who keeps his button down draws again after the roll.
            if (Class == HeroClass.Bowman && lastCommands.HeavyHeld) (buffered, bufferedAt) = (BufferedAction.Heavy, Clock.Now);
            return;
        }
        if (IsGuarding) return;
        switch (buffered)
        {
            case BufferedAction.Ability when Abilities == null || !Abilities.CanUse(bufferedAbilitySlot):
                return;
            case BufferedAction.Ability:
                Begin(RunAbility(bufferedAbilitySlot));
                if (heavyFollows) (buffered, bufferedAt) = (BufferedAction.Heavy, Clock.Now);
                break;
            case BufferedAction.Heavy:
                Begin(Class switch
                {
                    HeroClass.Bowman => BowRoutine(held: true),
                    HeroClass.Abrek => KnifeRoutine(),
                    _ => HeavyRoutine(),
                });
                break;
            case BufferedAction.Light when Class == HeroClass.Bowman:
                Begin(BowRoutine(held: false));
                break;
            default:
                Begin(LightComboRoutine());
                break;
        }
    }

    private void Begin(IEnumerator<Wait> attack)
    {
        buffered = BufferedAction.None;
        actionLocked = true;
        // The routine may end inside the call that starts it.
        var started = Run(attack);
        activeAttack = started.IsDone ? null : started;
    }

    /// <summary>Frees the hero at the end of an action.</summary>
    private void EndAttack()
    {
        actionLocked = inRecovery = holdsAim = false;
        activeAttack = null;
    }

    /// <summary>Cancels the hero's current action and the one that waits.</summary>
    public void Interrupt()
    {
        CancelActiveAttack();
        buffered = BufferedAction.None;
    }

    /// <summary>Cancels the hero's current action. A combo step that hasn't landed doesn't count.</summary>
    private void CancelActiveAttack()
    {
        activeAttack?.Stop();
        if (rig != null) rig.Cancel();
        if (!inRecovery && comboStep > 0) comboStep--;
        EndAttack();
        IsChargingHeavy = IsDrawingBow = holdsHeavy = false;
        StopAiming();
        SetHyperArmour(false);
    }

    private IEnumerator<Wait> RunAbility(int slot)
    {
        BreakConcealment();
        guardCancelFrom = float.PositiveInfinity;
        comboStep = 0;
        yield return Wait.For(Abilities!.Use(slot));
        EndAttack();
    }
}
