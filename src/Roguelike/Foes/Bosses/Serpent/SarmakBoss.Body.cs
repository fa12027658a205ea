namespace Roguelike.Foes;

public sealed partial class SarmakBoss
{
    /// <summary>Radius in metres of the ball that keeps heroes out of the coil. At their height it is as broad as the coil.</summary>
    private const float CoilRadius = 2.8f;

    /// <summary>Seconds for which the dead serpent lies there, and for which it then sinks; metres that it sinks.</summary>
    private const float CorpseSeconds = 3, SinkSeconds = 3, SinkDepth = 5;

    /// <summary>Hides a giant except for his health and his name, puts the serpent's body in his place, and returns that body.</summary>
    public static SceneObject ReplaceGiant(SceneObject giant)
    {
        foreach (var renderer in giant.GetAllInChildren<Renderer>(includeInactive: true))
            if (renderer.Owner.GetInParents<WoundBar>(includeInactive: true) == null) renderer.Enabled = false;
        foreach (var light in giant.GetAllInChildren<Light>(includeInactive: true)) light.Enabled = false;
        var body = FighterTemplates.Serpent.Spawn(giant.Transform.Position, giant.Transform.Rotation);
        body.Transform.SetParent(giant.Transform);
        // The giant is slimmer than the coil, so heroes could stand in it, where nobody sees them and most of the fire misses them.
        if (giant.Get<CharacterBody>() is { } solid)
        {
            var radius = CoilRadius / giant.Transform.Scale.X;
            (solid.Radius, solid.Height, solid.Centre) = (radius, 2 * radius, new(0, radius, 0));
        }
        if (giant.Get<HitFlash>() is { } flash) flash.SetBody(body);
        WoundBar.MakeBossBar(giant, UltimateBoss.Sarmak, above: 2.7f, besideHead: true);
        BossRageGlow.Add(giant.Get<UlmarGiant>()!, body, new(2.6f, 2.1f, 1.3f), .4f);
        return body;
    }

    /// <summary>Lets the serpent's body die with its own animation, apart from the giant, who disappears as all giants do.</summary>
    public static void ShowDeath(SarmakMoves moves)
    {
        moves.Transform.SetParent(null);
        moves.SetThroatGlow(false);
        moves.Run(DieAndSink(moves));
    }

    private static IEnumerator<Wait> DieAndSink(SarmakMoves moves)
    {
        yield return Wait.For(moves.Play("death"));
        yield return Wait.Seconds(CorpseSeconds);
        for (var sinking = 0f; sinking < SinkSeconds; sinking += Clock.Delta)
        {
            moves.Transform.Position -= Vector3.UnitY * (SinkDepth / SinkSeconds * Clock.Delta);
            yield return Wait.Frame;
        }
        moves.Owner.Destroy();
    }

    /// <summary>Turns the giant into the serpent. The giant himself stands still from now on.</summary>
    private void BecomeSerpent()
    {
        Giant.RunSpecial(Rooted());
        var body = ReplaceGiant(Owner);
        (rig, moves) = (body.Get<SerpentRig>()!, body.Get<SarmakMoves>()!);
        var hurtboxes = AddHurtboxes(body);
        var hero = Find.First<PlayerController>();
        rig.Target = hero != null ? hero.Transform : null;
        moves.ZoneSpares = Giant.Self!.Membership.Value;
        moves.BedDamage = .08f * Giant.AttackDamage;
        moves.VolleyBalls = (int)WaveManager.Tuned(BalanceNumbers.SarmakVolleyBalls, moves.VolleyBalls);
        moves.BiteWindup = WaveManager.Tuned(BalanceNumbers.SarmakBiteWindup, moves.BiteWindup);
        closeDamage = WaveManager.Tuned(BalanceNumbers.SarmakCloseDamage, 1.4f);
        throatReach = WaveManager.Tuned(BalanceNumbers.SarmakThroatReach, 3.2f);
        moves.Struck += HandleStrike;
        nextAttackAt = Clock.Now + 2.5f;
        Announce("attack", $"{hurtboxes} hurtboxes");
    }

    /// <summary>Keeps the invisible giant busy for ever, so that he neither walks nor strikes.</summary>
    private static IEnumerator<Wait> Rooted()
    {
        while (true) yield return Wait.Frame;
    }

    /// <summary>Adds colliders along the coil and at the head, where blades can hit the serpent. Returns their number.</summary>
    private static int AddHurtboxes(SceneObject body)
    {
        var count = 0;
        // Every other bone of the spine, and then the head.
        for (var bone = 1; bone <= 21; bone += 2)
        {
            var head = bone > 19;
            var place = body.Transform.Descendant(head ? "Head" : $"Spine{bone:00}");
            if (place == null) continue;
            var sphere = place.Add<SphereCollider>();
            sphere.IsTrigger = true;
            // In metres, whatever the scale of the bone.
            sphere.Radius = (head ? 1.1f : .8f) / MathF.Max(place.Scale.X, 1e-4f);
            count++;
        }
        return count;
    }

    /// <summary>Shows whether the throat is bared, and logs each time that it opens.</summary>
    private void ShowThroat()
    {
        if (!moves.SetThroatGlow(ThroatBared)) return;
        openings++;
        Log.Info(
            $"[Sarmak] throat open {openings}: {(moves.ThroatBared ? $"{lastMove} windup" : "dodged bite")}, "
            + $"t={Clock.Now:0.00}; throat hits so far {throatHits}, coil hits {coilHits}");
    }

    /// <summary>Logs where the nearest hero stands, for the first ten changes of health and then for every tenth.</summary>
    private void LogHit(float current)
    {
        if (++healthChanges > 10 && healthChanges % 10 != 0 || moves == null) return;
        if (FindHeroes().Nearest.OrNull() is not { } hero) return;
        var at = hero.Transform.Position;
        var toHurtbox = moves.Owner.GetAllInChildren<SphereCollider>().Min(box => Vector3.Distance(box.Closest(at), at));
        Log.Info(
            $"[Sarmak] hit {healthChanges}: health {current:0}/{Health.MaxHealth:0}, "
            + $"hero {Vector3.Distance(at, Transform.Position):0.0} m from the hidden giant, {toHurtbox:0.0} m from the nearest serpent hurtbox");
    }

    protected override void HandleHealth(float current)
    {
        LogHit(current);
        var healthShare = current / MathF.Max(Health.MaxHealth, 1);
        if (current <= 0) return;
        if (healthShare <= ThirdPhaseHealth && Phase < 3)
        {
            Phase = 3;
            moves.SweepArc = WideSweep;
        }
        else if (healthShare > ThirdPhaseHealth && healthShare <= WaveManager.Tuned(BalanceNumbers.SarmakRingAt, SecondPhaseHealth) && Phase == 1)
        {
            Phase = 2;
            nextRingAt = Clock.Now + 1;
        }
        else return;
        JuiceKit.PlayEverywhere(SharedSound.Roar, rig.MouthPosition, Owner.Id);
        Log.Info($"[Sarmak] phase {Phase} at {healthShare:P0} health, t={Clock.Now:0.0}");
    }

    protected override void Fall()
    {
        StopRoutines();
        if (moves == null) return;
        moves.Abort();
        moves.Struck -= HandleStrike;
        ShowDeath(moves);
    }
}
