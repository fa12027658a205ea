namespace Roguelike.Skills;

/// <summary>After some time without a wound, the next wound is healed at once.</summary>
public sealed class PapakhaSkill : SkillBehaviour
{
    private static readonly Colour White = new(.85f, .9f, 1);

    private double cleanSince;
    private bool firm;

    /// <summary>Returns the seconds without a wound after which the next one is healed.</summary>
    public static float ArmTimeAt(int level) => MathF.Max(4, 10 - 1.5f * (level - 1));

    protected override void OnInstalled() => cleanSince = Clock.Now;

    protected override void Subscribe() => Events.Wounded += HealWound;

    protected override void Unsubscribe() => Events.Wounded -= HealWound;

    protected override void OnUpdate()
    {
        if (Hero.IsDead) cleanSince = Clock.Now;
        if (firm || Clock.Now - cleanSince < ArmTimeAt(Level)) return;
        firm = true;
        Shimmer(White, 2.5f);
        Announce("PAPAKHA SITS FIRM", White);
        Log.Info("[Roguelike] papakha armed");
    }

    private void HealWound(float damage)
    {
        cleanSince = Clock.Now;
        if (!firm || !Events.HealWound(Health)) return;
        firm = false;
        Hero.FeelOwn(hitstop: .08f, shake: 0, shakeSeconds: 0, fovPunch: 0);
        Hero.TellEverywhere(HeroTell.PapakhaHeld);
        Log.Info("[Roguelike] papakha held");
    }
}
