namespace Roguelike.Run;

/// <summary>What the home village gives to a run, and what a run brings home.</summary>
public static class MetaProgress
{
    private const string MailSource = "meta_mail";

    private static AllyFollower? veteran;

    public static int GloryThisRun { get; set; }

    public static int ValorThisRun { get; set; }

    public static void ApplyRunStart(RoguelikeGameController game)
    {
        var save = MetaSave.Current;
        var kinsmen = DeveloperSettings.Kin.Whole is { } asked ? Math.Max(asked, 0) : save.Kinsmen;
        Log.Info(
            $"[Roguelike] meta: war-band {kinsmen} of {save.KinsmenMax}, smithy {Smithy(save)}, "
            + $"hearth {save.Level(MetaCatalog.Hearth)}/{save.Level(MetaCatalog.Bread)}, "
            + $"storeroom keep {MetaCatalog.Value(save, MetaCatalog.Storage):0}%, "
            + $"abilities +{MetaCatalog.Value(save, MetaCatalog.Drill):0}% longer, "
            + $"+{MetaCatalog.Value(save, MetaCatalog.Tea):0}% faster recharge ({save.Describe()})");
        DeedTracker.ResetRun();
        veteran = null;
        ApplyToHero(game.Hero, save, "host");
        foreach (var ally in SceneQuery.All<AllyFollower>()) ApplyToAlly(ally);
        if (game.Waves != null) game.Waves.MusterKinsmen(kinsmen);
    }

    /// <summary>Equips a hero with the upgrades of one player's village. Only the first call counts.</summary>
    public static bool ApplyToHero(PlayerController? hero, MetaSave save, string saveOwner)
    {
        if (hero == null || hero.Get<MetaMark>() != null) return false;
        hero.Add<MetaMark>();
        float damage = 1 + Share(MetaCatalog.Shashka), mail = Share(MetaCatalog.Mail), bread = Share(MetaCatalog.Bread);
        float longer = 1 + Share(MetaCatalog.Drill), recharge = 1 + Share(MetaCatalog.Tea);
        var hearth = MetaCatalog.Value(save, MetaCatalog.Hearth);
        var (stats, health) = (hero.Stats, hero.Health);
        if (stats != null)
        {
            stats.DamageMultiplier *= damage;
            stats.AbilityDurationMultiplier *= longer;
            stats.AbilityRechargeMultiplier *= recharge;
        }
        HeroProtection.For(hero.Owner).SetArmor(MailSource, mail);
        if (hearth > 0 && health != null)
        {
            health.SetMaxHealth(health.MaxHealth + hearth, preserveHealthRatio: false);
            health.ResetToFull();
        }
        if (bread > 0) HeroEvents.For(hero.Owner).GateTraveled += () => Eat(hero, bread);
        ValorGifts.ApplyToHero(hero, save);
        DeedTracker.Attach(hero);
        Log.Info(
            $"[Roguelike] meta hero {hero.Name} ({saveOwner} save): damage x{damage:0.00}, armor {mail:0.00}, "
            + $"+{hearth:0} health (max {(health != null ? health.MaxHealth : 0):0}), "
            + $"abilities x{longer:0.00} longer, x{recharge:0.00} recharge, bread {bread:P0}");
        return true;

        float Share(string id) => MetaCatalog.Value(save, id) / 100;
    }

    public static void ApplyToAlly(AllyFollower? ally)
    {
        if (ally == null || RoguelikeNetworkManager.IsRemoteClient || ally.Get<MetaMark>() != null) return;
        var game = Find.First<RoguelikeGameController>();
        if (game == null || game.State is not (RunState.Playing or RunState.Paused)) return;
        ally.Add<MetaMark>();
        float blades = MetaCatalog.Value(MetaSave.Current, MetaCatalog.KinBlades),
            mail = MetaCatalog.Value(MetaSave.Current, MetaCatalog.KinMail);
        if (blades > 0) ally.BoostDamage(1 + blades / 100);
        if (mail > 0) ally.BoostVitality(mail);
        if (blades > 0 || mail > 0)
            Log.Info($"[Roguelike] meta kinsman {ally.Name}: +{blades:0}% damage, +{mail:0} health");
    }

    public static string Smithy(MetaSave save) => string.Join('/',
        new[] { MetaCatalog.Shashka, MetaCatalog.Mail, MetaCatalog.KinBlades, MetaCatalog.KinMail }.Select(save.Level));

    /// <summary>Returns the stones that the run has earned so far.</summary>
    public static int RunHaul(RoguelikeGameController game)
    {
        var towerStones = CoopSeats.StonesOfDeparted;
        foreach (var skill in SceneQuery.All<TowerStonesSkill>()) towerStones += skill.Gathered;
        return RunDifficulty.Stone(
            MetaCatalog.Haul(game.ThrallsKilled, game.UlmarsKilled, game.WavesCleared, towerStones), RunDifficulty.Current);
    }

    /// <summary>Banks a haul, and returns how much of it the storeroom kept.</summary>
    /// <param name="alreadyKept">Stones of the same haul that it has kept already.</param>
    public static int Bank(int haul, int alreadyKept = 0)
    {
        var save = MetaSave.Current;
        var keep = MetaCatalog.Value(save, MetaCatalog.Storage);
        var kept = Math.Max(MetaCatalog.Kept(haul, keep), alreadyKept);
        save.Bank(kept - alreadyKept);
        MetaSave.Persist();
        Log.Info($"[Roguelike] stones banked: haul {haul}, keep {keep:0}% -> {kept}, now {save.Stones}");
        return kept;
    }

    public static void BankGlory(int amount)
    {
        var save = MetaSave.Current;
        save.Glory = MetaSave.AddCapped(save.Glory, amount);
        GloryThisRun = MetaSave.AddCapped(GloryThisRun, amount);
        MetaSave.Persist();
        Log.Info($"[Roguelike] glory banked: +{amount}, this run {GloryThisRun}, now {save.Glory}");
    }

    /// <summary>Called when a great boss has fallen. Gives the party its glory.</summary>
    public static void AwardUltimate(UltimateBoss boss)
    {
        if (BossTrial.Active)
        {
            Log.Info($"[Roguelike] ultimate boss {boss.Id} fell in a boss trial: no Glory");
            return;
        }
        var glory = RunDifficulty.Glory(boss.Glory, RunDifficulty.Current);
        var message = string.Format(boss.FallLine, glory);
        NewsFeed.TellAll(message, 4);
        CoopFx.Send(CoopFx.Kind.GloryWon, default, glory, reliable: true);
        BankGlory(glory);
        DeedTracker.PartyDeed(DeedCatalog.ThreeUlmars, 1 << boss.Number - 1);
    }

    public static void EarnDeed(string id, int amount, int level)
    {
        if (BossTrial.Active) return;
        var save = MetaSave.Current;
        var earned = DeedCatalog.Add(save, id, amount, level);
        MetaSave.Persist();
        if (earned.Count == 0) return;
        foreach (var deed in earned)
            Log.Info($"[Roguelike] deed earned: {id} {RunDifficulty.Name(deed.Level)} +{deed.Valor} valor");
        var valor = earned.Sum(static deed => deed.Valor);
        ValorThisRun = MetaSave.AddCapped(ValorThisRun, valor);
        Log.Info($"[Roguelike] valor banked: +{valor}, this run {ValorThisRun}, now {save.Valor}");
        NewsFeed.Tell(new News.DeedEarned(earned[^1].Deed, earned[^1].Level, valor));
    }

    /// <summary>Makes one kinsman of the run a veteran, if the player has the gift for it.</summary>
    public static void PromoteVeteran()
    {
        if (veteran != null || !ValorGifts.Has(MetaSave.Current, ValorGifts.Veteran)) return;
        foreach (var ally in SceneQuery.All<AllyFollower>())
        {
            var health = ally.Get<HealthComponent>();
            if (ally.Leader == null || health == null || health.IsDead) continue;
            veteran = ally;
            ally.BoostVitality(health.MaxHealth);
            ally.BoostDamage(1.5f);
            Log.Info($"[Roguelike] veteran kinsman: {ally.Name}, health {health.MaxHealth:0}");
            return;
        }
    }

    private static void Eat(PlayerController hero, float share)
    {
        var health = hero.Health;
        if (health == null || health.IsDead || hero.Stats.SkipsWaveHealing) return;
        health.Heal(health.MaxHealth * share);
        Log.Info($"[Roguelike] meta bread: {hero.Name} healed {share:P0}");
    }
}
