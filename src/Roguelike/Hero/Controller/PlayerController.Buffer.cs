namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Seconds that a press waits until the hero is free.</summary>
    private const float InputBufferWindow = .3f;

    /// <summary>
    /// Seconds between two blows that follow each other at once. Waiting for the ends of frames cost so much at 60 frames a second, for
    /// which the fights are balanced.
    /// </summary>
    private const float BlowPauseSeconds = 1 / 30f;

    /// <summary>
    /// Seconds of real time after a press for a dodge in which its direction can still come. Keys that a player presses together arrive one
    /// after the other.
    /// </summary>
    private const float TogetherSeconds = .05f;

    /// <summary>A bit for each slot of the ability bar.</summary>
    private const int AllSlots = 0b11_1111;

    // The press that waits until the hero is free: what was pressed, when, where the stick pointed, and for which ability.
    private BufferedAction buffered;
    private double bufferedAt;
    private Vector2 bufferedMove;
    // Real time until which a dodge without a direction still waits for one.
    private double dodgeAimedUntil;
    private int bufferedAbilitySlot;
    private Routine? activeAttack;
    // Game time at which the hero's last blow ends with its recovery.
    private double blowEnds;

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

    private void BufferPress(in PlayerCommands commands)
    {
        var action = commands.Dodge ? BufferedAction.Dodge
            : (commands.AbilityPresses & AllSlots) != 0 ? BufferedAction.Ability
            : commands.HeavyAttack ? BufferedAction.Heavy
            : commands.LightAttack ? BufferedAction.Light
            : BufferedAction.None;
        if (action == BufferedAction.Ability) bufferedAbilitySlot = BitOperations.TrailingZeroCount(commands.AbilityPresses);
        if (action != BufferedAction.None) (buffered, bufferedAt, bufferedMove) = (action, Clock.Now, commands.Move);
        if (action == BufferedAction.Dodge) dodgeAimedUntil = Clock.RealNow + TogetherSeconds;
        else if (!Points(bufferedMove) && Clock.RealNow <= dodgeAimedUntil) bufferedMove = commands.Move;
        // A press doesn't expire while its button is held.
        if (buffered == BufferedAction.Heavy && commands.HeavyHeld) bufferedAt = Clock.Now;
    }

    /// <summary>Whether the stick is pushed so far that it points somewhere.</summary>
    private static bool Points(Vector2 move) => move.LengthSquared() >= .01f;

    private void TryConsumeBuffer()
    {
        if (buffered == BufferedAction.None) return;
        if (Clock.Now > bufferedAt + InputBufferWindow)
        {
            buffered = BufferedAction.None;
            return;
        }
        if (buffered == BufferedAction.Dodge)
        {
            if (!DodgeReady()) return;
            buffered = BufferedAction.None;
            Run(DodgeRoutine(bufferedMove));
            return;
        }
        if (IsGuarding) return;
        switch (buffered)
        {
            case BufferedAction.Ability when Abilities == null || !Abilities.CanUse(bufferedAbilitySlot):
                return;
            case BufferedAction.Ability:
                Begin(RunAbility(bufferedAbilitySlot));
                break;
            case BufferedAction.Heavy:
                Begin(Kit.HasBow ? BowRoutine(held: true) : Kit.FightsFromHiding ? KnifeRoutine() : HeavyRoutine());
                break;
            default:
                Begin(Kit.HasBow ? BowRoutine(held: false) : LightComboRoutine());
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

    /// <summary>Lets the hero recover until his blow ends, and frees him. A dodge may cut this short.</summary>
    private IEnumerator<Wait> Recover()
    {
        inRecovery = true;
        yield return Wait.Seconds((float)(blowEnds - Clock.Now));
        IsDrawingBow = false;
        EndAttack();
    }

    /// <summary>Frees the hero at the end of an action.</summary>
    private void EndAttack()
    {
        actionLocked = inRecovery = false;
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
        rig.Cancel();
        if (!inRecovery && comboStep > 0) comboStep--;
        EndAttack();
        IsChargingHeavy = IsDrawingBow = false;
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
