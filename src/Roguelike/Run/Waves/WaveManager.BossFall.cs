namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Seconds from the death of a map's last boss until his body hits the ground.</summary>
    private const float BossFallSeconds = .9f;

    /// <summary>Metres around him in which dust rises then.</summary>
    private const float BossDustRadius = 5;

    /// <summary>Whether the boss at the map's end has fallen, so that the rest of his wave runs away. Guests know it as well.</summary>
    public bool IsRouted { get; set; }

    /// <summary>
    /// Called when the boss at a map's end dies. The fight is won: time slows down while he falls, all who followed him run away, and
    /// nothing hurts the heroes until the wave is over.
    /// </summary>
    private void HandleBossFall(WavePlan plan, UlmarGiant boss)
    {
        // A party that has fallen in the same moment has lost.
        if (IsRouted || AllHeroesDead()) return;
        IsRouted = true;
        var at = Ground.Flat(boss.Transform.Position);
        CoopFx.Show(CoopFx.Kind.BossFell, at, reliable: true);
        // In a run, a great boss has a line of his own.
        if (plan.Ultimate is null || BossTrial.Active) NewsFeed.TellAll("BOSS FELLED", 4);
        Run(Rout());
        // The serpent takes longer to fall, and raises its own dust.
        if (plan.Ultimate != UltimateBoss.Sarmak) Run(ShakeGround(at));
    }

    private static IEnumerator<Wait> ShakeGround(Vector3 at)
    {
        yield return Wait.Seconds(BossFallSeconds);
        CoopFx.Show(CoopFx.Kind.Slam, at, BossDustRadius);
    }

    private IEnumerator<Wait> Rout()
    {
        pendingThralls = pendingSlingers = pendingGiants = 0;
        for (; AliveCount > 0; RemoveVanished())
        {
            // Some may only be arriving, and a hero may return to his seat.
            foreach (var foe in alive) foe.GiveUp();
            Protect(true);
            yield return Wait.Frame;
        }
        Protect(false);
    }

    private static void Protect(bool isSafe)
    {
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero.Targetable != null) hero.Targetable.Receiver.SetDamageEnabled(!isSafe);
            if (isSafe) Burning.PutOutHero(hero);
        }
    }
}
