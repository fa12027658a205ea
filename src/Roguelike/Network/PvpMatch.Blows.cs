namespace Roguelike.Network;

/// <summary>Decides which heroes may hurt each other, and who gets the credit.</summary>
public sealed partial class PvpMatch
{
    private readonly List<Blow> hits = [];
    private Blow? pendingHit;

    /// <summary>Whether one hero can hurt another: only while the match runs, and not right after either of them has risen.</summary>
    public static bool Allows(CombatTargetComponent? attacker, CombatTargetComponent? target) =>
        Current == null || Current.Of(attacker) is not { } one || Current.Of(target) is not { } other
        || Current.Stage == Phase.Live && !one.IsWarded && !other.IsWarded;

    /// <summary>Whether a blow that landed there hurt a rival, and not this machine's player. Without a match there are no rivals.</summary>
    public static bool HurtsRival(Vector3 place)
    {
        if (Viewer.OrNull() is not { } viewer) return false;
        var distance = Ground.Distance(place, viewer.Transform.Position);
        foreach (var hero in SceneQuery.All<PlayerController>())
            if (Ground.Distance(place, hero.Transform.Position) < distance) return true;
        return false;
    }

    /// <summary>Called when a blow is about to land. Remembers who strikes whom.</summary>
    public static void Striking(CombatTargetComponent? attacker, CombatTargetComponent target)
    {
        if (Current == null) return;
        var match = Current;
        match.pendingHit = null;
        if (match.Of(attacker) is not { } striker || match.Of(target) is not { } victim || striker == victim) return;
        match.hits.RemoveAll(static hit => Clock.SceneNow - hit.At > PvpRules.AssistSeconds);
        match.hits.Add(match.pendingHit = new(victim, striker.Seat, Clock.SceneNow));
    }

    /// <summary>Called when the blow has landed. A blow that did no damage doesn't count.</summary>
    public static void Struck(float dealt)
    {
        if (Current == null) return;
        if (dealt <= 0 && Current.pendingHit is { } missed) Current.hits.Remove(missed);
        Current.pendingHit = null;
    }

    /// <summary>Whether a blow pushes the target. A hero who was pushed just now isn't.</summary>
    public static bool TakesKnockback(CombatTargetComponent target)
    {
        if (Current == null || Current.Of(target) is not { } fighter) return true;
        if (PvpRules.TakesKnockback(Clock.SceneNow, fighter.LastKnockback))
        {
            fighter.LastKnockback = Clock.SceneNow;
            return true;
        }
        Log.Info($"[PvP] knockback on {Mark(fighter.Seat)} ignored: stagger immunity");
        return false;
    }

    /// <summary>Slows a rival down. Of several hindrances, the strongest applies, for as long as the longest lasts.</summary>
    public static bool Hinder(CombatTargetComponent attacker, CombatTargetComponent target, float scale, float seconds, string what)
    {
        if (Current == null || Current.Of(target) is not { } fighter || fighter.Hero.Stats == null || !target.IsAlive || !Allows(attacker, target))
            return false;
        var stronger = scale < fighter.SlowScale;
        SetSlow(fighter, MathF.Min(fighter.SlowScale, scale));
        fighter.SlowUntil = Math.Max(fighter.SlowUntil, Clock.SceneNow + seconds);
        if (stronger) Log.Info($"[PvP] {what} slows {Mark(fighter.Seat)} to x{scale:0.##} pace for {seconds:0.#}s");
        return true;
    }

    /// <summary>Returns for the log the seat of a fighter, or the name of another body.</summary>
    public static new string Name(SceneObject? body) =>
        body == null ? "nobody"
        : Current != null && Current.Of(body.Get<PlayerController>()) is { } fighter ? Mark(fighter.Seat)
        : body.Name;

    /// <summary>Sets the factor for a fighter's speed; 1 ends all hindrances.</summary>
    private static void SetSlow(Fighter fighter, float scale)
    {
        if (fighter.Hero.Stats != null) fighter.Hero.Stats.MoveSpeedMultiplier *= scale / fighter.SlowScale;
        fighter.SlowScale = scale;
        if (scale >= 1) fighter.SlowUntil = -1;
    }

    private Fighter? Of(Component? body)
    {
        if (body == null) return null;
        foreach (var fighter in fighters)
            if (fighter.Hero != null && fighter.Hero.Owner == body.Owner) return fighter;
        return null;
    }

    private void HandleFall(Fighter fallen)
    {
        var now = Clock.SceneNow;
        SetSlow(fallen, 1);
        fallen.RespawnAt = now + PvpRules.RespawnSeconds;
        if (fallen.IsWarded) SetWard(fallen, on: false);
        fallen.WardUntil = -1;
        if (Stage != Phase.Live) return;
        var blows = hits.Where(hit => hit.Victim == fallen).ToArray();
        hits.RemoveAll(hit => hit.Victim == fallen);
        int[] seats = [.. blows.Select(static hit => hit.Seat)];
        double[] times = [.. blows.Select(static hit => hit.At)];
        var killer = PvpRules.Killer(seats, times, now);
        var assists = PvpRules.Assists(seats, times, now, killer);
        if (fallen.Stats.OrNull() is { } fallenStats) fallenStats.Deaths++;
        if (StatsOf(killer).OrNull() is { } killerStats) killerStats.Kills++;
        foreach (var seat in assists)
            if (StatsOf(seat).OrNull() is { } helperStats) helperStats.Assists++;
        Run(AnnounceFall(killer < 0 ? $"{Mark(fallen.Seat)} fell" : $"{Mark(killer)} slew {Mark(fallen.Seat)}"));
        Log.Info(
            $"[PvP] kill: {Mark(fallen.Seat)} fell to {(killer < 0 ? "nobody" : Mark(killer))}"
            + (assists.Count > 0 ? $", assists {string.Join(',', assists.Select(Mark))}" : "") + $"; score {Score()}");
    }

    /// <summary>
    /// Announces a fall one frame later, so that the fallen player first learns that he fell, and then by whose hand. The fall that decides
    /// the match isn't announced, since it would take the place of the winner.
    /// </summary>
    private IEnumerator<Wait> AnnounceFall(string line)
    {
        yield return Wait.Frame;
        if (Stage == Phase.Live) NewsFeed.TellAll(line, 2.5f);
    }

    private CoopRunStats? StatsOf(int seat) => fighters.Find(fighter => fighter.Seat == seat)?.Stats;

    private sealed record Blow(Fighter Victim, int Seat, double At);
}
