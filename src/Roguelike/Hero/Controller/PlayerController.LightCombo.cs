namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Seconds from the beginning of a combo step in which another one can follow it.</summary>
    private const float ComboWindow = 1.1f;

    /// <summary>Metres to a foe's body from which the hero needn't step closer.</summary>
    private const float LightReach = 1.1f;

    /// <summary>Metres by which the first two blows push foes back, and the third.</summary>
    private const float LightShove = .25f, FinisherShove = .7f;

    /// <summary>Seconds after a blow has landed from which raising the guard cancels the rest.</summary>
    private const float SwingContact = .08f;

    private static readonly RigAnimator.Action[] LightActions =
        [RigAnimator.Action.Light1, RigAnimator.Action.Light2, RigAnimator.Action.Light3];

    private int comboStep;
    private double comboExpireTime;

    private IEnumerator<Wait> LightComboRoutine()
    {
        var kit = Kit;
        guardCancelFrom = Clock.Now;
        var target = FaceNearestEnemy(kit.LightRange + 1.6f, 75);
        if (Clock.Now > comboExpireTime) comboStep = 0;
        comboStep = comboStep % 3 + 1;
        var number = comboStep;
        comboExpireTime = Clock.Now + ComboWindow;
        var opener = BreakConcealment();
        SetHyperArmour(true);

        // The old feel, which developers can bring back for comparison, has its own numbers throughout.
        var oldFeel = MeleeStrike.OldAttackFeel;
        var duration = kit.LightDuration * (oldFeel ? 1 : MeleeKit.LightPace) / AttackSpeed;
        var contactIn = duration * (oldFeel ? .45f : kit.ContactShare(number));
        // With very few frames a second, making up for all of the lost time would leave nothing of the swing.
        contactIn = MathF.Max(contactIn - BlowDelaySeconds, contactIn / 2);
        var oldRecoverShare = number == 3 ? 1.05f : .55f;
        var recover = duration * (oldFeel ? oldRecoverShare : kit.RecoverShare(number));
        blowEnds = Clock.Now + contactIn + recover;
        rig.Strike(opener ? RigAnimator.Action.Lunge : LightActions[number - 1], contactIn, recover);
        var push = CounterWindowOpen ? .9f : .45f;
        var step = oldFeel ? 0 : StepFor(target, LightReach, cap: push + .55f, withoutTarget: push);
        yield return Wait.For(MeleeStrike.Advance(body, Forward * step, contactIn));

        SetHyperArmour(false);
        var primed = Events.ConsumePrimedCrit();
        var counter = ConsumeCounter();
        var forced = primed || counter || number == 3 && Stats.ThirdHitAlwaysCrits;
        var damage = Stats.RollDamage((counter ? 1.7f : 1) * kit.StepMultipliers[number - 1] * LightBlow, forced, out var crit);
        guardCancelFrom = Clock.Now + SwingContact;
        if (oldFeel)
        {
            step = push = counter ? .9f : .45f;
            body.Move(Forward * step);
        }
        if (counter || !HasSwordTrail)
            Slash(At + Vector3.UnitY * 1.1f + Forward * 1.2f, counter, HasSwordTrail ? .55f : 1, turned: number == 2);
        strikeVictims.Clear();
        // The arc begins where a full step would have carried the hero, however far he really stepped.
        var dealt = MeleeStrike.ArcDamage(
            Targetable, At + Forward * (push - step), Forward, kit.LightRange, kit.LightArc,
            new(damage, IsCritical: crit, Knockback: number == 3 ? FinisherShove : LightShove, IsHeavy: kit.LightsBreakShields), strikeVictims,
            kit.FightsFromHiding ? victim => VictimScale(victim) * SneakScale(victim, opener, counter, damage) : VictimScale, feet: At);
        SwingSound(number, -1);
        ReportDamage(dealt, crit);
        ReportVictims(damage, crit);
        if (opener) OpenerLanded();
        Events.RaiseComboLanded(number);
        TryDeflectRocks(kit.LightRange + .6f, 70);
        if (dealt > 0)
        {
            var (stop, shake) = crit ? (.09f, .16f) : number == 3 ? (.065f, .11f) : (.04f, .06f);
            LandFeel(stop, shake, .18f);
        }
        yield return Wait.For(Recover());
    }
}
