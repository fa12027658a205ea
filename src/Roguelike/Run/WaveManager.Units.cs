using System.Diagnostics;

namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>A giant's single affix: from the third wave on he may throw.</summary>
    private static UlmarAffix RollAffix(int wave)
    {
        var affix = RollMight();
        return wave >= 3 && Chance.Value < .35f ? UlmarAffix.Hurler : affix;
    }

    private static UlmarAffix RollMight() => Chance.Value < .5f ? UlmarAffix.Berserker : UlmarAffix.Colossus;

    private void SpawnGiant(WavePlan plan, int index, Vector3 point)
    {
        var leads = index == 0 && plan.BossWave;
        var template = leads && plan.Ultimate is { } boss ? BodyOf(boss) : UlmarPrefab;
        if (template is null) return;
        var giant = Land(plan, template, point, 1.2f).Get<UlmarGiant>();
        if (giant == null) return;
        if (leads) CrownBoss(plan, giant);
        else
        {
            giant.Configure(plan.HealthValue, plan.DamageValue, plan.SpeedValue);
            GiveAffix(plan, giant, index);
        }
        giant.OnDied += HandleUlmarDied;
        alive.Add(giant);
    }

    private Template? BodyOf(UltimateBoss boss) =>
        boss == UltimateRoute.Seska ? SeskaPrefab ?? UlmarPrefab
        : boss == UltimateRoute.Sarmak ? UlmarPrefab
        : PkharmatPrefab ?? UlmarPrefab;

    private void GiveAffix(WavePlan plan, UlmarGiant giant, int index)
    {
        var wave = plan.Wave;
        if (plan.FinalWave)
        {
            if (index == plan.Count - 1) giant.ApplyDualAffix(UlmarAffix.Colossus);
            return;
        }
        if (plan.GiantPicks is { } picks)
        {
            if (TakesForced()) return;
            switch (index < picks.Count ? picks[index] : SpawnDirector.Unit.Giant)
            {
                case SpawnDirector.Unit.EliteGiant:
                    var affix = RollAffix(wave);
                    giant.ApplyAffix(affix);
                    if (index == 0 && plan.Camp) Log.Info($"[Roguelike] ulmar camp: extra {affix} giant");
                    break;
                case SpawnDirector.Unit.DualGiant:
                    giant.ApplyDualAffix(RollMight());
                    break;
            }
            return;
        }
        if (plan.Camp && index == plan.Count - 1)
        {
            var affix = RollAffix(wave);
            giant.ApplyAffix(affix);
            Log.Info($"[Roguelike] ulmar camp: extra {affix} giant");
        }
        else if (!plan.BossWave && !TakesForced())
        {
            if (wave >= 5 && Chance.Value < .25f) giant.ApplyDualAffix(RollMight());
            else if (wave >= 2 && Chance.Value < .35f) giant.ApplyAffix(RollAffix(wave));
        }

        bool TakesForced()
        {
            if (wave < 2 || plan.ForcedAffixPlaced || ForcedAffix is not { } forced) return false;
            plan.ForcedAffixPlaced = true;
            giant.ApplyAffix(forced);
            return true;
        }
    }

    /// <summary>The first giant of a boss wave leads it.</summary>
    private void CrownBoss(WavePlan plan, UlmarGiant giant)
    {
        var tier = RunDifficulty.Current;
        var (health, damage) = plan.Ultimate is { } ultimate
            ? (Tuned(Levers.Of(ultimate, "Health"), HealthOf(ultimate)) * RunDifficulty.EpicBossHealth(tier),
                Tuned(Levers.Of(ultimate, "Damage"), DamageOf(ultimate)) * RunDifficulty.EpicBossDamage(tier))
            : OldEnemyMix ? (plan.FinalWave ? 9 : 6, 1.4f)
            : plan.FinalWave ? (Tuned(Levers.ElderHealth, 8.5f), Tuned(Levers.ElderDamage, 1.5f))
            : (4.2f, 1.2f);
        giant.Configure(health * plan.HealthValue, damage * plan.DamageValue, plan.SpeedValue * .85f);
        giant.ApplyAffix(UlmarAffix.Warlord);
        if (!plan.FinalWave)
        {
            giant.MakeOneEyed();
            return;
        }
        giant.MakeElder();
        giant.MakeFinal();
        if (plan.Ultimate == UltimateRoute.Seska) SeskaBoss.Make(giant, plan.Ultimate);
        else if (plan.Ultimate == UltimateRoute.Pkharmat) PkharmatBoss.Make(giant, plan.Ultimate);
        else if (plan.Ultimate == UltimateRoute.Sarmak && SarmakPrefab is { } serpent) SarmakBoss.Make(giant, plan.Ultimate, serpent);

        static float HealthOf(UltimateBoss boss) => boss == UltimateRoute.Seska ? 10 : boss == UltimateRoute.Sarmak ? 17 : 8.5f;

        static float DamageOf(UltimateBoss boss) => boss == UltimateRoute.Seska ? 1.5f : boss == UltimateRoute.Sarmak ? 2.1f : 1.7f;
    }

    private void SpawnThrall(WavePlan plan, Vector3 point, int index, int chunk)
    {
        if (ThrallPrefab is null) return;
        var started = Stopwatch.GetTimestamp();
        var thrall = Land(plan, ThrallPrefab, point, .6f).Get<ThrallWarrior>();
        if (thrall != null)
        {
            var number = plan.PackSpawned++;
            thrall.Configure(plan.ThrallHealth, plan.ThrallDamage, plan.ThrallSpeed);
            if (ForcedThrallVariant is { } forced) DressVariant(thrall, forced, point);
            else if (plan.Dresses is { } dresses)
            {
                if (dresses.TryDequeue(out var kind)) Dress(plan, thrall, kind, point);
            }
            else if (plan.Wave >= 3) Dress(plan, thrall, RollDress(plan, index, chunk, number), point);
            Enlist(thrall);
        }
        if (Knobs.Hitch.IsSet)
            Log.Info(
                $"[Roguelike] spawn thrall {index + 1}/{chunk}: {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms, "
                + $"frame {Clock.Frame}, alive {aliveThralls.Count}");
    }

    private void SpawnSlinger(WavePlan plan, Vector3 point)
    {
        if (SlingerPrefab is null) return;
        var slinger = Land(plan, SlingerPrefab, point, .6f).Get<ThrallWarrior>();
        if (slinger == null) return;
        int wave = plan.Wave, tier = RunDifficulty.Current;
        slinger.Configure(
            RunDifficulty.Scale(30, .12f, wave, tier), RunDifficulty.Scale(8, .08f, wave, tier), 3.2f + .05f * (wave - 1));
        Enlist(slinger);
        aliveSlingers.Add(slinger);
    }

    /// <summary>Without a composed wave each pack has a few of every kind, by chance.</summary>
    private SpawnDirector.Unit RollDress(WavePlan plan, int index, int chunk, int number)
    {
        var pack = number / Math.Max(plan.ThrallCount, 1) + 1;
        if (plan.Shielded < 4 * pack && Chance.Value < .34f) return SpawnDirector.Unit.Shield;
        if (plan.Wave >= 4 && index >= chunk - 2 && plan.Drummers < pack) return SpawnDirector.Unit.Drummer;
        if (plan.BloodSworn < pack) return SpawnDirector.Unit.BloodSworn;
        var fiery = plan.Ultimate is not null;
        if (plan.Wave >= 4 && plan.Pyromaniacs < (fiery ? 3 : 2) * pack && Chance.Value < (fiery ? .45f : .3f))
            return SpawnDirector.Unit.Pyromaniac;
        return plan.Wave >= 5 && !plan.BossWave && plan.Chained < 2 * pack && alive.Count > 0 && Chance.Value < .35f
            ? SpawnDirector.Unit.ChainBound
            : SpawnDirector.Unit.Thrall;
    }

    private static void Dress(WavePlan plan, ThrallWarrior thrall, SpawnDirector.Unit kind, Vector3 position)
    {
        switch (kind)
        {
            case SpawnDirector.Unit.Shield:
                thrall.GiveShield();
                plan.Shielded++;
                break;
            case SpawnDirector.Unit.Drummer:
                thrall.Add<VotaDrummer>();
                plan.Drummers++;
                Log.Info("[Roguelike] vota drummer joined the pack");
                break;
            case SpawnDirector.Unit.ChainBound:
                DressVariant(thrall, ThrallWarrior.Dress.ChainBound, position);
                plan.Chained++;
                break;
            case SpawnDirector.Unit.Pyromaniac:
                DressVariant(thrall, ThrallWarrior.Dress.Pyromaniac, position);
                plan.Pyromaniacs++;
                break;
            case SpawnDirector.Unit.BloodSworn:
                DressVariant(thrall, ThrallWarrior.Dress.BloodSworn, position);
                plan.BloodSworn++;
                break;
        }
    }

    /// <summary>Makes a thrall one of the three who fight in a way of their own.</summary>
    private static void DressVariant(ThrallWarrior thrall, ThrallWarrior.Dress kind, Vector3 position)
    {
        switch (kind)
        {
            case ThrallWarrior.Dress.ChainBound:
                thrall.BindTo(ThrallWarrior.NearestGiant(position));
                break;
            case ThrallWarrior.Dress.Pyromaniac:
                thrall.MakePyromaniac();
                break;
            case ThrallWarrior.Dress.BloodSworn:
                thrall.MakeBloodSworn();
                break;
        }
        Log.Info($"[Roguelike] thrall variant: {kind}");
    }
}
