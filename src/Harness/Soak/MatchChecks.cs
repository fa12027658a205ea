using System.Globalization;
using Application;
using Application.Match.Bots;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Network;
using Battlefield.Strongholds;
using Engine.Canvas;
using Harness.Lobby.Walk;
using Harness.Match;

namespace Harness.Soak;

/// <summary>
/// Compares what the machines of a match see. Each of them lists its state once a second. The first player's machine writes these
/// accounts into the file that "-account FILE" names, where the others read them.
/// </summary>
internal static class MatchChecks
{
    /// <summary>
    /// Number of accounts that each machine remembers. What a guest saw in the middle of that time must be among what the first player
    /// saw in all of it, since messages take a moment.
    /// </summary>
    private const int Remembered = 7;

    /// <summary>
    /// Rounds in a row for which a difference must last, since prices and gold can change more than once between two accounts.
    /// </summary>
    private const int DifferenceRounds = 5;

    /// <summary>Seconds by which clocks may differ in a match that has stopped, since it may have run six times as fast.</summary>
    private const double ClockTolerance = 6;

    /// <summary>Seconds without a word from the host, after which a guest no longer knows how the match stands.</summary>
    private const float MaxSilenceSeconds = 1;

    public static readonly (string Name, Action<Findings> Ask)[] All = [("match", Compare), ("lobby", CheckLobby)];

    private static readonly Queue<Dictionary<string, string>> Accounts = [];

    /// <summary>Place in the match that this machine's player had first.</summary>
    private static int? firstPlace;

    private static void Compare(Findings findings)
    {
        if (new LaunchOptions(Platform.Current.Arguments).After("-account") is not { } file) return;
        var isHost = Game.Scene.First<MatchHost>() != null;
        // A player who couldn't join, or has left, may open a match of his own, of which the others know nothing.
        var isOnHisOwn = isHost && !Platform.Current.Arguments.Contains("-host");
        if (isOnHisOwn || Game.Scene.First<ArenaMatch>().OrNull() is not { } match || !IsInTouch || PlaceOf(match) is not (>= 0 and var place))
        {
            Accounts.Clear();
            if (isHost && !isOnHisOwn) File.Delete(file);
            return;
        }
        // On a server, he gets another place there.
        if ((firstPlace ??= place) != place) return;
        Accounts.Enqueue(Take(match).ToDictionary());
        if (Accounts.Count < Remembered) return;
        if (place == 0)
        {
            // The file is moved into its place, so it is never read half written.
            File.WriteAllText($"{file}.new", Json.Write(Accounts));
            File.Move($"{file}.new", file, overwrite: true);
        }
        else if (File.Exists(file) && DateTime.UtcNow - File.GetLastWriteTimeUtc(file) < TimeSpan.FromSeconds(2))
        {
            var hostAccounts = Json.Read<Dictionary<string, string>[]>(File.ReadAllText(file))!;
            var ownAccount = Accounts.ElementAt(Remembered / 2);
            foreach (var fact in hostAccounts.SelectMany(static account => account.Keys).Union(ownAccount.Keys))
            {
                var ownValue = ownAccount.GetValueOrDefault(fact, "0");
                var hostValues = hostAccounts.Select(account => account.GetValueOrDefault(fact, "0")).ToArray();
                if (IsAmong(ownValue, hostValues, fact.Contains("seconds", StringComparison.Ordinal) ? ClockTolerance : 0)) continue;
                Log.Info($"[Soak match] {fact}: {ownValue} isn't among {string.Join(", ", hostValues)}");
                findings.Add($"{fact} differs from what the first player sees", DifferenceRounds);
            }
        }
        Accounts.Dequeue();
    }

    /// <summary>Checks that everything in the lobby can be read and pressed, whatever the window's shape and the language.</summary>
    private static void CheckLobby(Findings findings)
    {
        if (Find.All<CanvasRoot>().FirstOrDefault(static page => page.Name == "PvPChallengesPanel").OrNull() is not { } panel) return;
        foreach (var flaw in PanelFlaws.Find(panel.Box)) findings.Add($"{flaw} at {Screen.Width}x{Screen.Height}", DifferenceRounds);
    }

    private static bool IsInTouch => Game.Scene.First<MatchGuest>().OrNull() is { } guest
        ? guest.Standing == JoinState.Playing && guest.Client?.Connection is { Silence: < MaxSilenceSeconds }
        : Game.Scene.First<MatchHost>().OrNull() is { Standing: JoinState.Playing };

    private static int PlaceOf(ArenaMatch match) => match.PlaceOf(Game.Scene.First<Commander>()!.LocalVillage);

    /// <summary>
    /// Whether a value is one of several, or a number near them. What changes fast may have been higher or lower between two accounts,
    /// but what stands still must be the same.
    /// </summary>
    private static bool IsAmong(string value, string[] others, double slack)
    {
        if (others.Contains(value)) return true;
        var numbers = others.Select(NumberIn).ToArray();
        if (NumberIn(value) is not { } number || numbers.Min() is not { } least || numbers.Max() is not { } most) return false;
        var tolerance = Math.Max(most - least, slack);
        return number >= least - tolerance && number <= most + tolerance;
    }

    private static double? NumberIn(string text) => double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;

    private static IEnumerable<KeyValuePair<string, string>> Take(ArenaMatch match)
    {
        yield return Of("the match", $"{match.Status.SessionPhase} {match.WinnerIndex}");
        yield return Of("the number of seconds", match.DayNight.TimeOfDay.Read().ElapsedSeconds);
        var alive = ArenaState.All<Fighter>(match).Where(static one => one.IsAlive);
        foreach (var kind in alive.GroupBy(static fighter => $"{fighter.Target.Membership.Value} {fighter.Name}"))
            yield return Of($"the number of {kind.Key}", kind.Count());
        yield return Of("the number of regions", ArenaState.All<ModifierRegionComponent>(match).Count);
        for (var place = 0; place < match.Villages.Count; place++)
        {
            var (village, name) = (match.Villages[place], $"village {place + 1}'s");
            yield return Of($"{name} houses", village.Get<HealthComponent>()!.CurrentHealth);
            yield return Of($"{name} gold", village.Purse!.CurrentResources);
            village.Purse.TryGetProductionPerSecond(out var income);
            yield return Of($"{name} income", income);
            yield return Of($"{name} leader", $"{match.Participants[place] with { SecondsLeft = 0 }}");
            yield return Of($"{name} fate", $"{match.Fates[place]}");
            foreach (var buff in village.VillageBuffs!.AvailableBuffs)
            {
                yield return Of($"{name} running {buff.Name}", village.VillageBuffs.GetBuffStackCount(buff.Name));
                yield return Of($"{name} price of {buff.Name}", village.VillageBuffs.GetCurrentCost(buff));
                yield return Of($"{name} seconds of {buff.Name}", village.VillageBuffs.GetRemainingTime(buff));
            }
            foreach (var trade in Enum.GetValues<WarriorType>())
                yield return Of($"{name} price of {trade}", village.GetTotalWarriorCost(trade, 1));
        }
        foreach (var stronghold in ArenaState.All<Stronghold>(match))
        {
            var name = $"{stronghold.Get<WarriorDestination>()!.SceneId}'s";
            yield return Of($"{name} owner", match.PlaceOf(stronghold.OwnerVillage));
            yield return Of($"{name} level", stronghold.Level.CurrentLevel);
            yield return Of($"{name} builders", stronghold.Inside.Builders);
            yield return Of($"{name} archers", stronghold.Inside.Archers);
            yield return Of($"{name} swordsmen", stronghold.Inside.Swordsmen);
            yield return Of($"{name} health", stronghold.Health);
            if (stronghold is EnemyCamp camp)
                yield return Of($"{name} state", $"{camp.IsCaptured} {camp.IsAlarmed} {match.PlaceOf(camp.AggroVillage)}");
        }
        foreach (var (name, numbers) in ReadScreen(match)) yield return Of(name, numbers);
    }

    /// <summary>Returns the numbers that a player can read about each village, during the match and on its last page.</summary>
    private static IEnumerable<(string Name, string Numbers)> ReadScreen(ArenaMatch match)
    {
        var ownVillage = match.Villages[PlaceOf(match)];
        var inOrder = match.Villages.OrderBy(village => village == ownVillage ? 0 : village.Team == ownVillage.Team ? 1 : 2).ToArray();
        foreach (var (source, label) in new[] { ("the standings", "Houses"), ("the last page", "Number") })
        {
            if (label == "Number" && !match.HasEnded) continue;
            var shown = Find.All<Label>().Where(candidate => candidate.Name == label).Select(static candidate => candidate.Text).ToArray();
            if (shown.Length < inOrder.Length) continue;
            foreach (var (village, numbers) in inOrder.Zip(shown.Chunk(shown.Length / inOrder.Length)))
                yield return ($"what {source} say of village {match.PlaceOf(village) + 1}", string.Join(' ', numbers));
        }
    }

    private static KeyValuePair<string, string> Of(string fact, double number) => new(fact, number.ToString("0.##", CultureInfo.InvariantCulture));

    private static KeyValuePair<string, string> Of(string fact, string state) => new(fact, state);
}
