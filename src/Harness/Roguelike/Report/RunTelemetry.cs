using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Fills in the report's numbers from what happens to the hero and in the waves.</summary>
internal sealed class RunTelemetry(RunDriver driver, HarnessCamera pictures)
{
    /// <summary>Metres within which a foe can have dealt a wound, not counting his size. Stones have <see cref="StoneReach"/>.</summary>
    private const float WoundReach = 4, StoneReach = 3;

    private WaveStat? currentWave;
    private RoguelikeGameController? game;
    private RewardChest? countedHoard;
    private float lastHealth;
    private double startedAt;
    private int killsBefore, followedWave;

    private RoguelikeRunReport Report => driver.Report;

    public void Subscribe(RoguelikeGameController run)
    {
        game = run;
        var (hero, waves, health) = (run.Hero!, run.Waves!, run.Hero!.Health!);
        lastHealth = health.CurrentHealth;
        hero.OnDamageDealt += (amount, _) =>
        {
            Report.DamageDealt += amount;
            if (currentWave is not null) currentWave.DamageDealt += amount;
        };
        health.OnHealthChanged += HandleHealth;
        waves.OnWaveStarted += HandleWaveStarted;
        waves.OnWaveCleared += HandleWaveCleared;
        waves.OnRewardGranted += label =>
        {
            Report.RewardsClaimed++;
            Report.Rewards.Add(label);
            driver.LogEvent($"reward claimed: {label}");
        };
    }

    /// <summary>Notes the waves on a guest's machine. They are the host's, so a guest only sees them begin and their hoards unsealed.</summary>
    public void Follow(RoguelikeGameController run)
    {
        if (run.CurrentWave > 0 && run.CurrentWave != followedWave)
            HandleWaveStarted(followedWave = run.CurrentWave, SceneQuery.All<UlmarGiant>().Length);
        // The hoard of the last wave is still there when another wave begins, and mustn't count again.
        if (Find.First<RewardChest>() is not { IsUnsealed: true } hoard || hoard == countedHoard) return;
        countedHoard = hoard;
        if (currentWave is not null) HandleWaveCleared(followedWave);
    }

    /// <summary>Completes the numbers of the current wave, as far as it got.</summary>
    public void CloseWave()
    {
        if (currentWave is null) return;
        currentWave.Seconds = (float)(Clock.Now - startedAt);
        if (game != null && game.Waves != null) currentWave.Kills = game.Waves.TotalKilled - killsBefore;
        currentWave.HeroHpEnd = game != null && game.Hero != null && game.Hero.Health != null ? game.Hero.Health.CurrentHealth : 0;
        currentWave = null;
    }

    internal static string DescribeGround()
    {
        var chunks = Find.All<Transform>(includeInactive: true).Where(static thing => thing.Name == "MeadowChunk").ToList();
        var arena = Find.First<ArenaMapDirector>();
        var theme = arena != null && arena.CurrentMap is { } map ? map.ThemeName : "moor (open)";
        return $"theme {theme}, grove {Shown("GroveDressing")}, bog ponds {Shown("BogPools")}, "
            + $"meadow chunks {chunks.Count(static chunk => chunk.Owner.Active)}/{chunks.Count} drawn";

        static string Shown(string name) => Find.Named(name) != null ? "shown" : "hidden";
    }

    private void HandleHealth(float health)
    {
        var change = health - lastHealth;
        lastHealth = health;
        if (change < 0)
        {
            Attribute(-change);
            Report.DamageTaken -= change;
            if (currentWave is not null) currentWave.DamageTaken -= change;
        }
        else
        {
            Report.TotalHealed += change;
            if (currentWave is not null) currentWave.Healed += change;
        }
    }

    private void HandleWaveStarted(int wave, int giants)
    {
        Report.WavesReached = wave;
        currentWave = new() { Wave = wave };
        Report.WaveStats.Add(currentWave);
        (startedAt, killsBefore) = (Clock.Now, game!.Waves!.TotalKilled);
        driver.LogEvent($"wave {wave} started with {giants} ulmars");
        driver.LogEvent($"wave {wave} dressing: {DescribeGround()}");
        pictures.Shoot();
    }

    private void HandleWaveCleared(int wave)
    {
        Report.WavesCleared = wave;
        Report.UlmarsKilled = game!.Waves!.UlmarsKilled;
        CloseWave();
        driver.LogEvent($"wave {wave} cleared");
        pictures.Shoot();
    }

    /// <summary>Counts a wound for the kind of foe that most likely dealt it.</summary>
    private void Attribute(float amount)
    {
        var heroPosition = game!.Hero!.Transform.Position;
        foreach (var rock in UlmarRock.Active)
        {
            if (Vector3.DistanceSquared(rock.Transform.Position, heroPosition) >= StoneReach * StoneReach) continue;
            Report.TakenFromStone += amount;
            return;
        }
        if (MeleeStrike.Resolving.OrNull() is { } striker && TryAttributeWound(striker, amount)) return;
        var (culprit, nearestDistance) = (default(Component), WoundReach);
        foreach (var foe in SceneQuery.All<Foe>())
            Weigh(foe, Ground.Distance(foe.Transform.Position, heroPosition) - (foe is UlmarGiant ? 2.5f * foe.Transform.Scale.Y : 0));
        if (culprit == null || !TryAttributeWound(culprit, amount)) Report.TakenFromOther += amount;

        void Weigh(Component foe, float distance)
        {
            if (distance < nearestDistance || distance == nearestDistance && culprit == null) (culprit, nearestDistance) = (foe, distance);
        }
    }

    private bool TryAttributeWound(Component foe, float amount)
    {
        if (Hostiles.IsGiant(foe)) Report.TakenFromGiant += amount;
        else if (foe.Get<ThrallWarrior>() == null) return false;
        else if (foe.Name.Contains("Slinger", StringComparison.Ordinal)) Report.TakenFromSlinger += amount;
        else Report.TakenFromThrall += amount;
        return true;
    }
}
