namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Most thralls on the field at once against a lone hero.</summary>
    private const int MostSoloThralls = 18;

    /// <summary>Shares of their first values by which thralls and slingers gain health and damage with each wave.</summary>
    private const float ThrallHealthGrowth = .12f, ThrallDamageGrowth = .08f;

    /// <summary>Metres a second that thralls and slingers gain with each wave.</summary>
    private const float ThrallSpeedGrowth = .05f;

    /// <summary>Metres by which packs and surges appear nearer to the middle than the giants who open a wave.</summary>
    private const float PackInset = 2.5f;

    /// <summary>Returns the factor of giants' health for a party of this size.</summary>
    public static float PartyHealthScale(int heroes) => 1 + .6f * Math.Max(heroes - 1, 0);

    /// <summary>Returns the factor of the number of foes for a party of this size.</summary>
    public static float PartyPackScale(int heroes) => 1 + .4f * Math.Max(heroes - 1, 0);

    public static int PartyPackSize(int soloCount, int heroes) => (int)MathF.Round(PartyPackScale(heroes) * soloCount);

    private IEnumerator<Wait> SpawnWave(int wave)
    {
        var plan = PlanWave(wave);
        CountFoes(plan);
        if (plan.FinalWave) FindUltimate(plan);
        if (plan.IsBossWave)
        {
            var herald = plan.Ultimate?.Herald ?? (plan.FinalWave
                ? "AN ELDER WARLORD RISES!"
                : "A ONE-EYED WARLORD COMES — KEEP OUT OF ITS SIGHT!");
            Log.Info($"[Roguelike] wave {wave} boss herald: {herald}");
            NewsFeed.TellAll(herald, 3);
        }
        OnWaveStarted?.Invoke(wave, plan.GiantCount);
        if (DeveloperSettings.CensusWave.Is("on")) Run(Census(wave));
        JuiceKit.PlayHorn();
        JuiceKit.PlayDrums();
        if (plan.IsBossWave) JuiceKit.StartWarBed();
        CoopFx.Send(CoopFx.Kind.WaveStarted, default, wave, (byte)RunDifficulty.Current, reliable: true);

        var warning = TowerBeaconSkill.PartyWarning();
        if (warning > 0) yield return Wait.For(TelegraphSpawns(plan, warning));
        for (var i = 0; i < plan.GiantCount; i++)
        {
            SpawnGiant(plan, i, PickSpawn(plan, i, shift: 0, 360f / plan.GiantCount * i + Chance.Between(-18, 18)));
            yield return Wait.Seconds(.35f);
        }

        for (var i = 0; i < plan.ThrallCount; i++)
        {
            var angle = 360f / plan.ThrallCount * i + Chance.Between(-30, 30);
            SpawnThrall(plan, PickSpawn(plan, i, shift: 1, angle, PackInset), i, plan.ThrallCount);
            yield return Wait.Seconds(.2f);
        }
        if (plan.SpawnedCounts.TryGetValue(FoeKind.Shield, out var shields)) Log.Info($"{LogMarkers.ShieldBearers}{shields}");
        for (var i = 0; i < plan.SlingerCount; i++)
        {
            SpawnSlinger(plan, PickSpawn(plan, i, shift: 2, 360f / plan.SlingerCount * i + Chance.Between(-40, 40)));
            yield return Wait.Seconds(.2f);
        }
        lastReinforcedAt = Clock.Now;
        if (plan.Surges is { Count: > 1 }) Run(RunSurges(plan));
        // The abrek doesn't come with a surge, but stalks the heroes by himself. His health and damage are set here.
        if (!plan.IsBossWave && (AbrekAmbusher.Forced || plan.HasAbrek))
            Run(AbrekAmbusher.Haunt(
                this, wave,
                () => PickSpawn(plan, Chance.Whole(0, 4), shift: 1, Chance.Between(0, 360), PackInset),
                plan.ThrallHealth * 1.1f, 1 + .08f * (wave - 1)));
    }

    private WavePlan PlanWave(int wave)
    {
        int tier = RunDifficulty.Current, heroes = LivingHeroes();
        bool boss = IsBossWave(wave), camp = campAhead && !boss;
        var packCap = (int)Tuned(BalanceNumbers.ThrallCount, PartyPackSize(MostSoloThralls, heroes));
        List<List<FoeKind>>? surges = null;
        var hasAbrek = false;
        if (!boss && !OldEnemyMix)
        {
            var pack = PartyPackSize(CountSoloThralls(wave), heroes);
            Random rng = new(Chance.Whole(int.MinValue, int.MaxValue));
            var muster = SpawnDirector.Muster(wave, tier, rng, camp, heroes, pack, out var budget);
            Log.Info(
                $"[Roguelike] director wave {wave} {RunDifficulty.Name(tier)}: budget {budget:0} -> {SpawnDirector.Describe(muster)}");
            surges = SpawnDirector.Surges(muster, packCap);
            hasAbrek = muster.Contains(FoeKind.Abrek);
        }
        var giants = surges is null ? null : surges.SelectMany(static surge => surge.Where(static kind => kind.IsGiant)).ToList();
        var count = surges is not null ? surges[0].Count(static kind => kind.IsGiant) : CountGiants(wave, camp);
        return new()
        {
            Wave = wave,
            HeroCount = heroes,
            IsCamp = camp,
            Center = ArenaCenter != null ? ArenaCenter.Position : Vector3.Zero,
            Regions = mapDirector != null ? mapDirector.ActiveRegions() : [],
            Surges = surges,
            HasAbrek = hasAbrek,
            GiantPicks = giants,
            GiantCount = count,
            PackCap = packCap,
            GiantHealth = PartyHealthScale(heroes) * RunDifficulty.Scale(
                OldEnemyMix ? 110 : Tuned(BalanceNumbers.BaseUlmarHealth, BaseUlmarHealth), HealthGrowthPerWave, wave, tier),
            GiantDamage = RunDifficulty.Scale(
                OldEnemyMix ? 22 : Tuned(BalanceNumbers.BaseUlmarDamage, BaseUlmarDamage), DamageGrowthPerWave, wave, tier),
            GiantSpeed = BaseUlmarSpeed + .06f * (wave - 1),
            ThrallHealth = RunDifficulty.Scale(OldEnemyMix ? 30 : Tuned(BalanceNumbers.ThrallHealth, 60), ThrallHealthGrowth, wave, tier),
            ThrallDamage = RunDifficulty.Scale(OldEnemyMix ? 12 : Tuned(BalanceNumbers.ThrallDamage, 16), ThrallDamageGrowth, wave, tier),
            ThrallSpeed = 3.6f + ThrallSpeedGrowth * (wave - 1),
        };
    }

    /// <summary>Returns the number of giants in a wave that isn't composed.</summary>
    private static int CountGiants(int wave, bool camp)
    {
        if (!IsBossWave(wave)) return Math.Min(wave + 1, 6) + (camp ? 1 : 0);
        return OldEnemyMix || IsMapEnd(wave) ? 3 : 2;
    }

    /// <summary>Returns the number of thralls that would come at once against a lone hero.</summary>
    private static int CountSoloThralls(int wave)
    {
        if (OldEnemyMix && wave <= 1) return 0;
        if (IsBossWave(wave)) return IsMapEnd(wave) ? 12 : 8;
        return Math.Min((OldEnemyMix ? 3 : (int)Tuned(BalanceNumbers.ThrallBase, 5)) + 2 * wave, MostSoloThralls);
    }

    private static void FindUltimate(WavePlan plan)
    {
        plan.Ultimate = UltimateRoute.AtMapEnd(ArenaMapDirector.RunSeed, plan.Wave, RouteTrail.Visited);
        Log.Info(
            $"[Roguelike] wave {plan.Wave} map-end boss: {plan.Ultimate?.Id ?? "elder"}"
            + (UltimateRoute.Forced is null ? "" : " (forced)"));
        if (plan.Ultimate is not { FightReady: false } unready) return;
        Log.Info($"[Roguelike] wave {plan.Wave} epic boss {unready.Id} not fight-ready: the Elder stands in");
        plan.Ultimate = null;
    }

    /// <summary>Decides how many thralls and slingers come at once, and counts all foes who are to come.</summary>
    private void CountFoes(WavePlan plan)
    {
        var wave = plan.Wave;
        var firstSurge = plan.Surges?[0];
        var solo = CountSoloThralls(wave);
        plan.ThrallCount = (int)Tuned(BalanceNumbers.ThrallCount, PartyPackSize(solo, plan.HeroCount));
        if (firstSurge is not null && plan.ThrallCount != 0)
        {
            plan.ThrallKinds = new(plan.Surges!.SelectMany(static surge => surge.Where(static kind => kind.IsMelee)));
            plan.ThrallCount = firstSurge.Count(static kind => kind.IsMelee);
        }
        Log.Info(
            $"[Roguelike] wave {wave} party scale: {plan.HeroCount} hero(es), giant health x{PartyHealthScale(plan.HeroCount):0.00}, "
            + $"thralls {solo} -> {plan.ThrallCount}");
        // Slingers come from the third wave on, one more with every second wave, up to three.
        if (wave < 3) plan.SlingerCap = 0;
        else plan.SlingerCap = plan.IsBossWave ? 2 : Math.Min((wave - 3) / 2 + 1, 3);
        plan.SlingerCount = plan.SlingerCap;
        int thralls = plan.ThrallKinds?.Count ?? plan.ThrallCount, slingers = plan.SlingerCount;
        if (firstSurge is not null)
        {
            slingers = plan.Surges!.Sum(static surge => surge.Count(static kind => kind.IsRanged));
            plan.SlingerCount = firstSurge.Count(static kind => kind.IsRanged);
        }
        Log.Info(
            $"[Roguelike] wave {wave} muster: {thralls} thralls + {slingers} slingers in all, "
            + $"at most {plan.ThrallCount} + {plan.SlingerCount} alive at once");
        (pendingGiants, pendingThralls, pendingSlingers) = (plan.GiantPicks?.Count ?? plan.GiantCount, thralls, slingers);
    }

    /// <summary>Returns where a foe appears: in one of the map's regions, or on a circle if it has none.</summary>
    /// <param name="order">Number of the foe. Foes take turns among the regions.</param>
    /// <param name="shift">Number of regions to skip, so that another kind of foe comes from another side.</param>
    /// <param name="angle">Degrees on the circle.</param>
    /// <param name="inset">Metres by which he appears inside of it.</param>
    private Vector3 PickSpawn(WavePlan plan, int order, int shift, float angle, float inset = 0)
    {
        var regions = plan.Regions;
        if (mapDirector != null && regions.Count > 0
            && mapDirector.TryGetRegionSpawn(regions[(order + shift) % regions.Count], out var point)) return Ground.Flat(point);
        return Ground.Flat(plan.Center) + (SpawnRadius - inset) * Ground.Toward(angle);
    }

    private IEnumerator<Wait> TelegraphSpawns(WavePlan plan, float warning)
    {
        var marks = Math.Max(plan.Regions.Count, plan.GiantCount);
        for (var i = 0; i < marks; i++) Warn(PickSpawn(plan, i, shift: 0, 360f / marks * i), warning);
        // The line would replace the one that announces a boss.
        if (!plan.IsBossWave) NewsFeed.Tell("The beacons are lit — they are coming there!", warning);
        Log.Info($"[Roguelike] tower beacons lit: {marks} spawn marks");
        yield return Wait.Seconds(warning);
    }

    /// <summary>Lets a foe appear on the field, facing its middle, in a cloud of dust of this size.</summary>
    private static SceneObject Land(WavePlan plan, Template template, Vector3 point, float dust)
    {
        PerfKnobs.FirstUse("spawn", template, template.Name);
        var inward = Ground.Flat(plan.Center - point);
        var spawned = template.Spawn(point, inward.LengthSquared() > .01f ? Rotations.Look(inward) : Quaternion.Identity);
        RoguelikeNetworkManager.Share(spawned, template);
        CoopFx.Show(CoopFx.Kind.SpawnDust, point, dust);
        return spawned;
    }
}
