using System.Numerics;

namespace Harness.Roguelike;

/// <summary>Fills in the report's numbers from what happens to the hero and in the waves.</summary>
internal sealed class RunTelemetry(RunDriver driver, HarnessCamera pictures)
{
    /// <summary>Metres within which a foe can have dealt a wound, not counting his size. Stones have <see cref="StoneReach"/>.</summary>
    private const float WoundReach = 4, StoneReach = 3;

    private WaveStat? current;
    private RoguelikeGameController? game;
    private RewardChest? unsealed;
    private float lastHealth;
    private double startedAt;
    private int killsBefore, followed;

    private RoguelikeRunReport Report => driver.Report;

    public void Subscribe(RoguelikeGameController run)
    {
        game = run;
        var (hero, waves, health) = (run.Hero!, run.Waves!, run.Hero!.Health!);
        lastHealth = health.CurrentHealth;
        hero.OnDamageDealt += (amount, _) =>
        {
            Report.DamageDealt += amount;
            if (current is not null) current.DamageDealt += amount;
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
        if (run.CurrentWave > 0 && run.CurrentWave != followed)
            HandleWaveStarted(followed = run.CurrentWave, SceneQuery.All<UlmarGiant>().Length);
        // The hoard of the last wave is still there when another wave begins, and mustn't count again.
        if (Find.First<RewardChest>() is not { IsUnsealed: true } hoard || hoard == unsealed) return;
        unsealed = hoard;
        if (current is not null) HandleWaveCleared(followed);
    }

    /// <summary>Completes the numbers of the current wave, as far as it got.</summary>
    public void CloseWave()
    {
        if (current is null) return;
        current.Seconds = (float)(Clock.Now - startedAt);
        if (game != null && game.Waves != null) current.Kills = game.Waves.TotalKilled - killsBefore;
        current.HeroHpEnd = game != null && game.Hero != null && game.Hero.Health != null ? game.Hero.Health.CurrentHealth : 0;
        current = null;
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
            if (current is not null) current.DamageTaken -= change;
        }
        else
        {
            Report.TotalHealed += change;
            if (current is not null) current.Healed += change;
        }
    }

    private void HandleWaveStarted(int wave, int giants)
    {
        Report.WavesReached = wave;
        current = new() { Wave = wave };
        Report.WaveStats.Add(current);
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
        var at = game!.Hero!.Transform.Position;
        foreach (var rock in UlmarRock.Active)
        {
            if (Vector3.DistanceSquared(rock.Transform.Position, at) >= StoneReach * StoneReach) continue;
            Report.TakenFromStone += amount;
            return;
        }
        if (MeleeStrike.Resolving.OrNull() is { } striker && TryAttributeWound(striker, amount)) return;
        var (culprit, best) = (default(Component), WoundReach);
        foreach (var foe in SceneQuery.All<Foe>())
            Weigh(foe, Ground.Distance(foe.Transform.Position, at) - (foe is UlmarGiant ? 2.5f * foe.Transform.Scale.Y : 0));
        if (culprit == null || !TryAttributeWound(culprit, amount)) Report.TakenFromOther += amount;

        void Weigh(Component foe, float distance)
        {
            if (distance < best || distance == best && culprit == null) (culprit, best) = (foe, distance);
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
