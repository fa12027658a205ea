using System.Diagnostics;

namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Returns a random affix for a giant. From the third wave on it may be the one that throws.</summary>
    private static UlmarAffix RollAffix(int wave)
    {
        var affix = RollCombatAffix();
        return wave >= 3 && Chance.Value < .35f ? UlmarAffix.Hurler : affix;
    }

    private static UlmarAffix RollCombatAffix() => Chance.Value < .5f ? UlmarAffix.Berserker : UlmarAffix.Colossus;

    private void SpawnGiant(WavePlan plan, int index, Vector3 point)
    {
        if (pendingGiants > 0) pendingGiants--;
        var isBoss = index == 0 && plan.IsBossWave;
        var giant = Land(plan, isBoss && plan.Ultimate is { } boss ? boss.Body : FoeKind.Giant.Body, point, 1.2f).Get<UlmarGiant>()!;
        if (isBoss) MakeBoss(plan, giant);
        else
        {
            giant.Configure(plan.GiantHealth, plan.GiantDamage, plan.GiantSpeed);
            GiveAffix(plan, giant, index);
        }
        Enlist(giant);
    }

    /// <summary>
    /// Gives a giant who is no boss his affixes: those of his kind in a composed wave, otherwise random ones in a few giants only.
    /// </summary>
    /// <param name="index">Number of the giant within the wave, from 0.</param>
    private void GiveAffix(WavePlan plan, UlmarGiant giant, int index)
    {
        var wave = plan.Wave;
        if (plan.FinalWave)
        {
            if (index == plan.GiantCount - 1) giant.ApplyDualAffix(UlmarAffix.Colossus);
            return;
        }
        if (plan.GiantPicks is { } picks)
        {
            if (TakesForced()) return;
            var pick = index < picks.Count ? picks[index] : FoeKind.Giant;
            if (pick == FoeKind.DualGiant) giant.ApplyDualAffix(RollCombatAffix());
            else if (pick == FoeKind.EliteGiant)
            {
                var affix = RollAffix(wave);
                giant.ApplyAffix(affix);
                if (index == 0 && plan.IsCamp) Log.Info($"[Roguelike] ulmar camp: extra {affix} giant");
            }
            return;
        }
        if (plan.IsCamp && index == plan.GiantCount - 1)
        {
            var affix = RollAffix(wave);
            giant.ApplyAffix(affix);
            Log.Info($"[Roguelike] ulmar camp: extra {affix} giant");
        }
        else if (!plan.IsBossWave && !TakesForced())
        {
            if (wave >= 5 && Chance.Value < .25f) giant.ApplyDualAffix(RollCombatAffix());
            else if (wave >= 2 && Chance.Value < .35f) giant.ApplyAffix(RollAffix(wave));
        }

        // The first giant takes the affix that is being tried out, if there is one.
        bool TakesForced()
        {
            if (wave < 2 || plan.ForcedAffixPlaced || ForcedAffix is not { } forced) return false;
            plan.ForcedAffixPlaced = true;
            giant.ApplyAffix(forced);
            return true;
        }
    }

    /// <summary>Makes the first giant of a boss wave its leader.</summary>
    private void MakeBoss(WavePlan plan, UlmarGiant giant)
    {
        var (health, damage) = BossStrength(plan);
        giant.Configure(health * plan.GiantHealth, damage * plan.GiantDamage, plan.GiantSpeed * .85f);
        giant.ApplyAffix(UlmarAffix.Warlord);
        if (!plan.FinalWave)
        {
            giant.MakeOneEyed();
            return;
        }
        giant.MakeElder();
        giant.MakeFinal();
        plan.Ultimate?.TransformGiant(giant);
    }

    /// <summary>Returns how many times an ordinary giant's health and damage the boss of a wave has.</summary>
    private static (float Health, float Damage) BossStrength(WavePlan plan)
    {
        if (plan.Ultimate is { } great)
        {
            var (tier, tuned) = (RunDifficulty.Current, BalanceNumbers.Of(great));
            return (
                Tuned(tuned.Health, great.Health) * RunDifficulty.EpicBossHealth(tier),
                Tuned(tuned.Damage, great.Damage) * RunDifficulty.EpicBossDamage(tier));
        }
        if (OldEnemyMix) return (plan.FinalWave ? 9 : 6, 1.4f);
        return plan.FinalWave
            ? (Tuned(BalanceNumbers.ElderHealth, 8.5f), Tuned(BalanceNumbers.ElderDamage, 1.5f))
            : (4.2f, 1.2f);
    }

    private void SpawnThrall(WavePlan plan, Vector3 point, int index, int groupSize)
    {
        if (pendingThralls > 0) pendingThralls--;
        var started = Stopwatch.GetTimestamp();
        var kind = ForcedThrallVariant;
        if (kind is null && plan.ThrallKinds is { } kinds) kind = kinds.TryDequeue(out var next) ? next : FoeKind.Thrall;
        var body = (kind ?? FoeKind.Thrall).Body;
        if (body == FighterTemplates.Thrall) body = FighterTemplates.NextThrall();
        var foe = Land(plan, body, point, .6f).Get<Foe>()!;
        var waveIndex = plan.ThrallsSpawned++;
        foe.Configure(plan.ThrallHealth, plan.ThrallDamage, plan.ThrallSpeed);
        kind ??= plan.Wave >= 3 ? RollThrallKind(plan, index, groupSize, waveIndex) : FoeKind.Thrall;
        if (foe is ThrallWarrior thrall) thrall.SetKind(kind);
        plan.SpawnedCounts[kind] = plan.SpawnedCounts.GetValueOrDefault(kind) + 1;
        Enlist(foe);
        if (DeveloperSettings.Hitch.IsSet)
            Log.Info(
                $"[Roguelike] spawn thrall {index + 1}/{groupSize}: {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms, "
                + $"frame {Clock.Frame}, alive {alive.Count}");
    }

    private void SpawnSlinger(WavePlan plan, Vector3 point)
    {
        if (pendingSlingers > 0) pendingSlingers--;
        var slinger = Land(plan, FoeKind.Slinger.Body, point, .6f).Get<Foe>()!;
        int wave = plan.Wave, tier = RunDifficulty.Current;
        slinger.Configure(
            RunDifficulty.Scale(30, ThrallHealthGrowth, wave, tier), RunDifficulty.Scale(8, ThrallDamageGrowth, wave, tier),
            3.2f + ThrallSpeedGrowth * (wave - 1));
        Enlist(slinger);
    }

    /// <summary>
    /// Returns the kind of the next thrall in a wave that isn't composed. For each pack that has come there may be a few of every special
    /// kind; all others are plain thralls.
    /// </summary>
    /// <param name="index">Number of the thrall within the group that comes now, from 0.</param>
    /// <param name="waveIndex">Number of the thrall within the whole wave, from 0.</param>
    private FoeKind RollThrallKind(WavePlan plan, int index, int groupSize, int waveIndex)
    {
        // The pack that is coming counts as well.
        var packs = waveIndex / Math.Max(plan.ThrallCount, 1) + 1;
        if (CountOf(FoeKind.Shield) < 4 * packs && Chance.Value < .34f) return FoeKind.Shield;
        // A drummer comes at the end of a group, behind the others.
        if (plan.Wave >= 4 && index >= groupSize - 2 && CountOf(FoeKind.Drummer) < packs) return FoeKind.Drummer;
        if (CountOf(FoeKind.BloodSworn) < packs) return FoeKind.BloodSworn;
        // Great bosses have more fire around them.
        var fiery = plan.Ultimate is not null;
        if (plan.Wave >= 4 && CountOf(FoeKind.Pyromaniac) < (fiery ? 3 : 2) * packs && Chance.Value < (fiery ? .45f : .3f))
            return FoeKind.Pyromaniac;
        // The chain-bound need a giant to whom they are bound.
        return plan.Wave >= 5 && !plan.IsBossWave && CountOf(FoeKind.ChainBound) < 2 * packs && GiantsOnField > 0 && Chance.Value < .35f
            ? FoeKind.ChainBound
            : FoeKind.Thrall;

        int CountOf(FoeKind kind) => plan.SpawnedCounts.GetValueOrDefault(kind);
    }
}
