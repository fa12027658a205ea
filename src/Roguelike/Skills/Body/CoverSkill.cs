namespace Roguelike.Skills;

/// <summary>Armour for as long as something near covers the hero, which is checked four times a second.</summary>
public abstract class CoverSkill : StanceSkill
{
    private double nextLook;

    /// <summary>What the hero shouts when he finds cover, its colour, and the text for the log.</summary>
    protected abstract (string Shout, Colour Colour, string Payoff) Tell { get; }

    protected abstract bool IsCovered();

    protected sealed override void OnUpdate()
    {
        if (Clock.Now < nextLook) return;
        nextLook = Clock.Now + .25f;
        var covered = !Hero.IsDead && IsCovered();
        if (covered == Standing) return;
        if (!covered)
        {
            LeaveStance();
            return;
        }
        EnterStance(Tell.Shout, Tell.Colour);
        ReportPayoff(Tell.Payoff);
    }
}
