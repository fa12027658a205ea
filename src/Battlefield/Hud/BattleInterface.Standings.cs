using Application.Game.Scenes;
using Battlefield.Campaign;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Scenes;

namespace Battlefield.Hud;

// Matches between villages: the state and the leader of each, and how the match ended.
public sealed partial class BattleInterface
{
    /// <summary>Real seconds in which a player can look around at first, and for which he is then told the aim.</summary>
    private const float ArrivalSeconds = 2.5f, AimSeconds = 6;

    /// <summary>Real seconds until the player is reminded why the match waits.</summary>
    private const float ReminderSeconds = 6;

    /// <summary>Real seconds after a match's end in which the player sees the last house fall, before the last page covers it.</summary>
    private const float LastFallSeconds = .5f;

    /// <summary>Most real seconds for which a guest who has heard of the match's end waits for word of how the loser fell.</summary>
    private const float LateNewsSeconds = 1.5f;

    /// <summary>Letters of the longest name that leaves room for a mark beside it.</summary>
    private const int LongestMarked = 15;

    /// <summary>The villages' plaques, by their places in the match.</summary>
    private VillagePlaque[] plaques = [];

    /// <summary>Names of the villages' leaders by their places, the same on all machines.</summary>
    private string[] names = [];

    /// <summary>The player's own name, marked so that he finds it among others.</summary>
    private string ownName = "";

    /// <summary>All villages: the player's own first, then his ally's.</summary>
    private Village[] villagesInOrder = [];

    /// <summary>Notice when villages lose houses.</summary>
    private WoundWatch[] houseWounds = [];

    /// <summary>Real times at which villages last lost a house.</summary>
    private double[] hurtAt = [];

    private ArenaMatch? match;

    /// <summary>Village whose leader has lost the connection, as the player was told.</summary>
    private Village? awaited;

    /// <summary>The notice that told him so.</summary>
    private string waitingNotice = "";

    private double? beganAt;

    private bool hasToldAim;

    private double nextReminder;

    private void BindStandings()
    {
        match = Commander.Get<ArenaMatch>().OrNull();
        if (match == null) return;
        houseWounds = [.. match.Villages.Select(static village => new WoundWatch(village.Get<HealthComponent>()!))];
        hurtAt = [.. match.Villages.Select(static _ => float.NegativeInfinity)];
        villagesInOrder = [.. match.Villages.OrderBy(village => village == Village ? 0 : IsAlly(village) ? 1 : 2)];
        (plaques, names) = (new VillagePlaque[match.Villages.Count], new string[match.Villages.Count]);
        for (var place = 0; place < names.Length; place++) LearnName(place);
        match.ParticipantChanged += LearnName;
        foreach (var (village, plaque) in villagesInOrder.Zip(hud.Compare(match.Villages.Count).Plaques))
        {
            plaques[match.PlaceOf(village)] = plaque;
            plaque.Press.Clicked += () => LookAt(village);
        }
        match.ParticipantChanged += HandleFall;
    }

    private void UnbindStandings()
    {
        if (match == null) return;
        match.ParticipantChanged -= HandleFall;
        match.ParticipantChanged -= LearnName;
    }

    /// <summary>Shows a village. A rival's also becomes the destination of recruits.</summary>
    private void LookAt(Village village)
    {
        Commander.View.Show(village.Transform.Position);
        if (!IsAlly(village) && !village.IsDefeated) Commander.SelectDestination(village.Get<WarriorDestination>());
    }

    private bool IsAlly(Village village) => village.Team == Village!.Team;

    private string NameOf(Village village) => names[match!.PlaceOf(village)];

    /// <summary>Returns <see cref="NameOf"/>, but with a mark on the player's own name.</summary>
    private string MarkedNameOf(Village village) => village == Village ? ownName : NameOf(village);

    /// <summary>
    /// Sets the name of a village's leader. One who hasn't given any is called by his colour or, if allies share that, by his place.
    /// </summary>
    private void LearnName(int place)
    {
        var (leader, side) = (match!.Participants[place], match.Villages[place].Team);
        names[place] = SafeText.Line(leader.Name).Trim() is { Length: > 0 } name ? name
            : leader.Presence == Presence.Bot ? names.Length > 2 ? $"Bot {place + 1}" : "Bot"
            : match.Villages.Count(village => village.Team == side) > 1 ? $"Player {place + 1}" : TeamColours.NameOf(side);
        // A long name would cut off the mark.
        if (match.Villages[place] == Village) ownName = names[place].Length > LongestMarked ? "You" : $"{names[place]} (you)";
    }

    private void ShowStandings(bool night)
    {
        hud.Standings!.Night = night;
        for (var place = 0; place < plaques.Length; place++)
        {
            var village = match!.Villages[place];
            var health = village.Get<HealthComponent>()!;
            if (houseWounds[place].Look(health) > 0) hurtAt[place] = Clock.RealNow;
            plaques[place].Present(new(
                MarkedNameOf(village), TeamColours.Of(village.Team).Bar, health.CurrentHealth, health.MaxHealth, Flash(hurtAt[place]),
                match.Participants[place]));
        }
        if (hasEnded) return;
        TellAim();
        ExplainRest();
    }

    private void TellAim()
    {
        if (hasToldAim || !match!.IsRunning || SceneSimulation.IsPaused(match)) return;
        beganAt ??= Clock.RealNow;
        if (Clock.RealNow < beganAt + ArrivalSeconds) return;
        hasToldAim = true;
        var rivals = match.Villages.Where(village => !IsAlly(village)).ToArray();
        hud.Tell(
            rivals.Length == 1 ? "Burn your rival's houses before yours burn" : "Burn your rivals' houses. The last side standing wins", AimSeconds);
    }

    /// <summary>Says why a match with other players stands still.</summary>
    private void ExplainRest()
    {
        if (!match!.IsRunning) return;
        // Another player may still be missing.
        if (awaited != null && match.Participants[match.PlaceOf(awaited)].Presence is var presence and not Presence.Lost
            && !SceneSimulation.IsPaused(match))
        {
            hud.RemoveNotice(waitingNotice);
            if (presence == Presence.Here) hud.Tell($"{NameOf(awaited)} is back. The match goes on");
            awaited = null;
        }
        if (Clock.RealNow < nextReminder || !SceneSimulation.IsPaused(match)) return;
        // Who is missing may only be known a moment after the match has stopped.
        var absent = Array.Find(villagesInOrder, IsAbsent);
        if (absent == null) return;
        nextReminder = Clock.RealNow + ReminderSeconds;
        awaited = absent;
        hud.Tell(waitingNotice = $"{NameOf(absent)} lost connection. The match is waiting");
    }

    private bool IsAbsent(Village village) =>
        village != Village && match!.Participants[match.PlaceOf(village)].Presence == Presence.Lost;

    /// <summary>Shows the last page once the last house has been seen to fall and it is known how the loser fell.</summary>
    private IEnumerator<Wait> CloseMatch(bool won)
    {
        var latest = Clock.RealNow + LateNewsSeconds;
        yield return Wait.RealSeconds(LastFallSeconds);
        while (match!.WinnerIndex >= 0 && !match.Fates.Any(static fate => fate != VillageFate.Stands) && Clock.RealNow < latest)
            yield return Wait.Frame;
        KeepWatching();
        var winner = match.VillageAt(match.WinnerIndex);
        var title = won ? "Victory!" : match.Interruption.Length > 0 ? "The match is over" : winner == null ? "Nobody wins" : "Defeat";
        MatchOver end = new(hud.Page, won, title, HowItEnded(won, winner));
        end.Again.Clicked += () => LeaveBy(new RestartMatchCommand());
        end.Leave.Clicked += () => LeaveBy(new NavigateSceneCommand(SceneRoute.Named(CampaignScenes.Map)));
    }

    private string HowItEnded(bool won, Village? winner)
    {
        // The text may come from another machine.
        if (match!.Interruption.Length > 0) return SafeText.Line(match.Interruption);
        if (match.Villages.Count > 2)
            return won ? "All your rivals have fallen"
                : winner == null ? "All villages fell together"
                : match.Villages.FirstOrDefault(other => other != winner && other.Team == winner.Team).OrNull() is { } ally
                    ? $"{NameOf(winner)} and {NameOf(ally)} have won"
                : $"{NameOf(winner)} has won";
        if (winner == null) return "Both villages fell together";
        var loser = match.Villages.First(village => village != winner);
        return MatchVerdict.DescribeEnd(won ? NameOf(loser) : "", match.Fates[match.PlaceOf(loser)]);
    }
}
