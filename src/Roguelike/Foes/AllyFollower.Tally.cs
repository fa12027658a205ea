namespace Roguelike.Foes;

/// <summary>How each wave went for him, in one line of the log.</summary>
public sealed partial class AllyFollower
{
    private readonly SortedDictionary<string, (float Damage, int Blows)> wounds = new(StringComparer.Ordinal);
    private readonly HashSet<CombatTargetComponent> attackers = [];
    private float waveStartedAt = -1, absorbed, downedAt = -1, lastHealth;
    private int parries, raises, blowsFull, blowsGuarded, missOpen, missFlank, missCleave, missCrowd, missFleeing, scansSaturated;

    private void BeginWaveTally(int wave, int foes)
    {
        waveStartedAt = Clock.Now;
        downedAt = -1;
        absorbed = parries = raises = blowsFull = blowsGuarded = 0;
        missOpen = missFlank = missCleave = missCrowd = missFleeing = scansSaturated = 0;
        wounds.Clear();
        attackers.Clear();
    }

    private void TrackHurt(float current)
    {
        var loss = lastHealth - current;
        lastHealth = current;
        if (loss <= 0) return;
        absorbed += loss;
        lastHurtAt = Clock.Now;
        var attacker = MeleeStrike.Resolving;
        if (attacker != null) attackers.Add(attacker);
        var source = WoundSource(attacker);
        var (damage, blows) = wounds.GetValueOrDefault(source);
        wounds[source] = (damage + loss, blows + 1);
    }

    private string WoundSource(CombatTargetComponent? attacker)
    {
        if (attacker == null)
        {
            var fire = Get<Burning>();
            return fire != null && fire.IsBurning ? "burn" : "other";
        }
        var kind = FoeKind.Of(attacker);
        if (kind is { IsGiant: true })
            foreach (var rock in UlmarRock.Active)
                if (Vector3.Distance(rock.Transform.Position, At) <= 3) return "giant's stone";
        return kind?.Name ?? attacker.Name.Replace("(Clone)", "");
    }

    private void TallyMiss(CombatTargetComponent? attacker)
    {
        if (Guarding) missFlank++;
        else missOpen++;
        if (crowd > 2) missCrowd++;
        if (retreating) missFleeing++;
        if (attacker != null && Angles.Between(attacker.Transform.Forward, -WayTo(attacker.Position)) > Aimed) missCleave++;
    }

    private void ReportWave(int wave)
    {
        if (waveStartedAt < 0 || health == null || RoguelikeNetworkManager.IsRemoteClient) return;
        var fate = downedAt >= 0 ? $"down@{downedAt - waveStartedAt:0.0}" : "stood";
        Log.Info(
            $"[Roguelike] kinsman wave {wave}: {Name} {fate} of {Clock.Now - waveStartedAt:0.0}s, maxHp {health.MaxHealth:0}, "
            + $"absorbed {absorbed:0}, attackers {attackers.Count}, parries {parries}, tank {(Tank ? 1 : 0)}, "
            + $"miss open {missOpen} flank {missFlank} cleave {missCleave} crowd {missCrowd} fleeing {missFleeing} sat {scansSaturated}, "
            + $"raises {raises}, blows {blowsFull} full/{blowsGuarded} guarded, wounds "
            + string.Join(' ', wounds.Select(static wound => $"{wound.Key} {wound.Value.Damage:0}/{wound.Value.Blows:0}")));
        waveStartedAt = -1;
    }
}
