namespace Roguelike.Skills;

/// <summary>Every fifth kill strikes up a song that makes the hero and the war-band hit harder for a while.</summary>
public sealed class IlliSongSkill : SkillBehaviour
{
    private const int KillsPerVerse = 5;

    private const float VerseSeconds = 8;

    private int kills;
    private bool singing;

    public static float HeroBonusAt(int level) => .2f + .08f * (level - 1);

    public static float BandBonusAt(int level) => .4f + .15f * (level - 1);

    protected override void Subscribe() => Events.Killed += CountKill;

    protected override void Unsubscribe() => Events.Killed -= CountKill;

    private void CountKill(CombatTargetComponent victim)
    {
        if (singing || ++kills < KillsPerVerse) return;
        kills = 0;
        Run(Sing());
    }

    private IEnumerator<Wait> Sing()
    {
        singing = true;
        float heroBoost = 1 + HeroBonusAt(Level), bandBoost = 1 + BandBonusAt(Level);
        Stats.DamageMultiplier *= heroBoost;
        Banner("The illi rises — the band sings your deeds!");
        JuiceKit.PlayEverywhere(SharedSound.Drums, At);
        Announce("ILLI", new(1, .8f, .35f));
        Log.Info("[Roguelike] illi verse");
        yield return Wait.For(KinsmanCare.Lift(bandBoost, VerseSeconds));
        Stats.DamageMultiplier /= heroBoost;
        singing = false;
    }
}
