using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// News of what other villages do while the player looks elsewhere.
public sealed partial class BattleInterface
{
    private RivalWatch rivalWatch = null!;

    private void BindTidings()
    {
        rivalWatch = new(match!, Village!);
        rivalWatch.Threatened += Warn;
        rivalWatch.RaidChanged += TellOfRaid;
        rivalWatch.StormBeaten += TellOfStorm;
        rivalWatch.TowerRaised += (_, whose) => Report(whose, $"{NameOf(whose)} has raised a tower", "rivalGains");
        rivalWatch.TowerLost += (_, whose) => Report(whose, $"{NameOf(whose)} has lost a tower");
        rivalWatch.CampChanged += TellOfCamp;
        match!.ParticipantChanged += TellOfFall;
    }

    private void UnbindTidings()
    {
        if (match == null) return;
        match.ParticipantChanged -= TellOfFall;
        match.ParticipantChanged -= LearnName;
    }

    private void Report(Village village, string words, string? sound = null)
    {
        if (village == Village) return;
        if (sound is not null && !IsAlly(village)) Sound(sound);
        hud.Tell(words);
    }

    private void Warn(int people, Warrior first, bool meansHouses)
    {
        Sound("alarm");
        offscreenMarks.Show(first.Transform, AttentionIndicatorStyle.Attack);
        hud.Warn(meansHouses ? $"To arms! Attackers heading for your houses: {people}"
            : first.Destination.OrNull()?.Get<EnemyCamp>() != null ? $"Attackers heading for your camp: {people}"
            : $"Attackers heading for your towers: {people}");
        if (meansHouses) PointAtGuard();
    }

    /// <summary>Reports how a raid goes. Attackers who get in are gone in a moment, and most players look elsewhere then.</summary>
    private void TellOfRaid(Village village, RaidNews news)
    {
        switch (news.Stage)
        {
            case RaidStage.Over when village != Village:
                hud.Tell(news.Burnt > 0
                    ? $"Houses burnt: {news.Burnt}. People lost: {news.Fallen}. Gold: +{news.Gold}"
                    : $"No one reached the houses. People lost: {news.Fallen}");
                if (news.Burnt == 0) TellOfGate(village);
                break;
            case RaidStage.Close:
                Sound("alarm");
                offscreenMarks.Show(news.Nearest!.Transform, AttentionIndicatorStyle.Attack);
                hud.Warn($"Attackers at your gate: {news.People}");
                break;
            case RaidStage.Burning:
                offscreenMarks.Show(village.Transform, AttentionIndicatorStyle.Fire);
                hud.Warn("Your houses are burning!");
                break;
            default:
                hud.Tell(news.Burnt > 0 ? $"Houses lost: {news.Burnt}. Attackers fallen: {news.Fallen}" : "You beat off the attack");
                break;
        }
    }

    private void TellOfStorm(WarriorDestination place, Village owner, int fallen) => hud.Tell(
        owner == Village ? "You beat off the attack"
        : place.Get<EnemyCamp>() != null ? $"They still hold the camp. People lost: {fallen}"
        : $"Their tower still stands. People lost: {fallen}");

    private void TellOfCamp(EnemyCamp camp, Village? formerOwner, Village? newOwner)
    {
        if (newOwner == Village) return;
        if (newOwner != null)
        {
            Report(newOwner, $"{NameOf(newOwner)} has taken the camp", "rivalGains");
            offscreenMarks.Show(camp.Transform, AttentionIndicatorStyle.WokenCamp);
        }
        else Report(formerOwner!, $"{NameOf(formerOwner!)} has lost the camp");
    }

    private void TellOfFall(int place)
    {
        if (hasEnded || match!.Fates[place] == VillageFate.Stands || match.Villages.Count < 3) return;
        // People can't be sent to a fallen village.
        if (Commander.SelectedEntity.OrNull()?.Owner == match.Villages[place].Owner) Commander.ClearSelection();
        if (match.Villages[place] == Village) TellOfOwnFall(match.Fates[place]);
        else Report(match.Villages[place], $"{NameOf(match.Villages[place])} is out of the match");
    }
}
