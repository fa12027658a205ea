namespace Roguelike.Skills;

/// <summary>A skill that a boon has taught the hero. While enabled, it reacts to what happens to him.</summary>
[OnlyOne]
public abstract class SkillBehaviour : Component
{
    public PlayerController Hero { get; private set; } = null!;

    public HeroEvents Events { get; private set; } = null!;

    public int Level { get; private set; } = 1;

    protected CombatTargetComponent Body => Hero.Targetable!;

    protected RoguelikeStats Stats => Hero.Stats;

    protected HealthComponent Health => Hero.Health!;

    protected Vector3 At => Hero.Transform.Position;

    /// <summary>Raises the skill by a level, for a further copy of its boon.</summary>
    public void AddStack()
    {
        Level++;
        OnLevelUp();
    }

    protected sealed override void OnCreate()
    {
        Hero = Get<PlayerController>()!;
        Events = HeroEvents.For(Owner);
        OnInstalled();
    }

    protected sealed override void OnEnable() => Subscribe();

    protected sealed override void OnDisable() => Unsubscribe();

    /// <summary>Called whenever the skill is enabled, to follow the hero's events. <see cref="Unsubscribe"/> ends that.</summary>
    protected virtual void Subscribe() { }

    protected virtual void Unsubscribe() { }

    /// <summary>Called once, when the hero has learnt the skill, and before <see cref="Subscribe"/>.</summary>
    protected virtual void OnInstalled() { }

    /// <summary>Called after each rise of the level, for skills that change something at once.</summary>
    protected virtual void OnLevelUp() { }

    /// <summary>Shows a short call over a body. If the body is a rival's, he sees the call too.</summary>
    /// <param name="height">Metres above the feet. Without it, the call appears at the chest.</param>
    protected void ShowTextOver(CombatTargetComponent body, string text, Colour colour, float? height = null)
    {
        var at = height is { } up ? body.Position + Vector3.UnitY * up : body.AimPoint.Position;
        Hero.ShowOwnText(at, text, colour);
        if (body.Get<PlayerController>().OrNull() is { } rival && rival != Hero) rival.ShowOwnText(at, text, colour);
    }

    /// <summary>Logs that the skill has done something for the hero.</summary>
    protected void ReportPayoff(string detail) => Log.Info($"[Roguelike] skill payoff: {GetType().Name} - {detail}");

    protected void ReportMeasure(string metric, float value, float outOf = 0) =>
        ReportPayoff(outOf > 0 ? $"{metric} {value:0.##} of {outOf:0.##}" : $"{metric} {value:0.##}");

    /// <summary>Shows a short shout above the hero, unless he lies fallen.</summary>
    protected void Announce(string text, Colour colour)
    {
        if (!Hero.IsDead) Hero.ShowOwnText(At + Vector3.UnitY * 1.75f, text, colour);
    }

    protected void Shimmer(Colour colour, float seconds) => ShimmerOn(Hero, colour, seconds);

    protected static void ShimmerOn(Component body, Colour colour, float seconds)
    {
        var flash = body.Get<HitFlash>();
        if (flash != null) flash.Shimmer(colour, seconds);
        CoopFx.Send(
            CoopFx.Kind.Shimmer, new(colour.R, colour.G, colour.B), RoguelikeNetworkManager.IdOf(body), (byte)Math.Min(10 * seconds, 255));
    }

    protected static void Banner(string line) => NewsFeed.TellAll(line, 2.5f);
}
