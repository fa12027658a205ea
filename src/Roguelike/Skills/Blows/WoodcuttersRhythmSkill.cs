namespace Roguelike.Skills;

/// <summary>The third blow of a combo is followed by another one that hits all foes in front of the hero.</summary>
public sealed class WoodcuttersRhythmSkill : SkillBehaviour
{
    private const int RhythmStep = 3;

    protected override void Subscribe() => Events.ComboLanded += AddBlow;

    protected override void Unsubscribe() => Events.ComboLanded -= AddBlow;

    private void AddBlow(int step)
    {
        if (step != RhythmStep) return;
        var dealt = MeleeStrike.ArcDamage(
            Body, At, Hero.Transform.Forward, range: 2.9f, arcAngle: 110, new(14 + 6 * (Level - 1), Knockback: 2.2f, IsHeavy: true));
        if (dealt <= 0) return;
        Hero.FeelOwn(hitstop: .05f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        JuiceKit.PlayEverywhere(SharedSound.Slam, At);
        Announce("THE WEDGE", new(.92f, .84f, .6f));
        ReportMeasure("bite", dealt);
    }
}
