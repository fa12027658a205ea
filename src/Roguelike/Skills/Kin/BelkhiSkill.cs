namespace Roguelike.Skills;

/// <summary>Thralls who have stood down before the headscarf change to the hero's side.</summary>
public sealed class BelkhiSkill : SkillBehaviour
{
    private readonly List<ThrallWarrior> recruits = [];

    /// <summary>Returns how many recruits may serve at a time.</summary>
    public static int RecruitsAt(int level) => level + 1;

    protected override void Subscribe() => Events.StoodDown += Recruit;

    protected override void Unsubscribe() => Events.StoodDown -= Recruit;

    private static bool IsAlive(ThrallWarrior? thrall)
    {
        var body = thrall != null ? thrall.Get<CombatTargetComponent>() : null;
        return body != null && body.IsAlive;
    }

    private void Recruit(ThrallWarrior thrall)
    {
        recruits.RemoveAll(static recruit => !IsAlive(recruit));
        if (recruits.Count >= RecruitsAt(Level) || recruits.Contains(thrall) || !IsAlive(thrall)) return;
        thrall.ChangeSides(Body.Team);
        recruits.Add(thrall);
        ShowTextOver(thrall.Self!, "BELKHI", new(.6f, .95f, .7f));
        JuiceKit.PlayEverywhere(SharedSound.Horn, At);
        Log.Info($"[Roguelike] belkhi recruited, work party {recruits.Count}");
    }
}
