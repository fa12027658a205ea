using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;

namespace Battlefield.Hud;

// News of what other villages do while the player looks elsewhere.
public sealed partial class BattleInterface
{
    private RivalWatch rivalWatch = null!;

    /// <summary>Number of further warriors that the player's gold would have paid for when his village fell. The gold goes on growing.</summary>
    private int? affordableAtFall;

    /// <summary>Number of rivals who still stood when the player's village fell.</summary>
    private int? rivalsAtFall;

    private void BindTidings()
    {
        rivalWatch = new(match!, Village!);
        rivalWatch.Threatened += Warn;
        rivalWatch.RaidChanged += TellOfRaid;
        rivalWatch.StormBeaten += TellOfStorm;
        rivalWatch.TowerRaised += (_, whose) => Report(whose, $"{NameOf(whose)} has raised a tower", "rivalGains");
        rivalWatch.TowerLost += TellOfLostTower;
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
        hud.Report(words);
    }

    private void Warn(int people, Warrior first, bool meansHouses)
    {
        Sound("alarm");
        offscreenMarks.Show(first.Transform, AttentionIndicatorStyle.Attack);
        var meansCamp = first.Destination.OrNull()?.Get<EnemyCamp>() != null;
        if (NameOfRival(first.OwnerVillage) is { } attacker)
            ShowWarning(meansHouses ? $"To arms! {attacker} attacks. Heading for your houses: {people}"
                : meansCamp ? $"{attacker} attacks. Heading for your camp: {people}"
                : $"{attacker} attacks. Heading for your towers: {people}");
        else
            ShowWarning(meansHouses ? $"To arms! Attackers heading for your houses: {people}"
                : meansCamp ? $"Attackers heading for your camp: {people}"
                : $"Attackers heading for your towers: {people}");
        if (meansHouses) PointAtGuard();
    }

    /// <summary>Returns the name of a rival, or null if the player has only one and so knows who is meant.</summary>
    private string? NameOfRival(Village? rival) => rival != null && match!.Villages.Count > 2 ? NameOf(rival) : null;

    /// <summary>Shows a warning. If the player is aiming, the notice that says how to fire comes back after it.</summary>
    private void ShowWarning(string words)
    {
        hud.Warn(words);
        if (!hud.IsAiming) return;
        hud.RemoveNotice(howToAim);
        hud.ReportNext(howToAim);
    }

    /// <summary>
    /// Reports how a raid goes. Attackers who get in are gone in a moment, and most players look elsewhere then. A raid on an ally is only
    /// marked, so that the words of warnings always mean the player's own village.
    /// </summary>
    private void TellOfRaid(Village village, RaidNews news)
    {
        switch (news.Stage)
        {
            case RaidStage.Over when village != Village:
                hud.Report(news.Burnt > 0
                    ? $"Houses burnt: {news.Burnt}. People lost: {news.Fallen}. Gold: +{news.Gold}"
                    : $"No one reached the houses. People lost: {news.Fallen}");
                if (news.Burnt == 0) TellOfGate(village);
                break;
            case RaidStage.Close:
                offscreenMarks.Show(news.Nearest!.Transform, AttentionIndicatorStyle.Attack);
                if (village != Village) break;
                Sound("alarm");
                ShowWarning(NameOfRival(news.Attacker) is { } comer
                    ? $"{comer} is at your gate. Attackers: {news.People}"
                    : $"Attackers at your gate: {news.People}");
                break;
            case RaidStage.Burning:
                offscreenMarks.Show(village.Transform, AttentionIndicatorStyle.Fire);
                if (village != Village) break;
                ShowWarning(NameOfRival(news.Attacker) is { } burner ? $"{burner} is burning your houses!" : "Your houses are burning!");
                break;
            default:
                hud.Report(news.Burnt > 0 ? $"Houses lost: {news.Burnt}. Attackers fallen: {news.Fallen}" : "You beat off the attack");
                break;
        }
    }

    private void TellOfStorm(WarriorDestination place, Village owner, int fallen)
    {
        var isCamp = place.Get<EnemyCamp>() != null;
        hud.Report(
            owner == Village ? "You beat off the attack"
            : isCamp ? $"They still hold the camp. People lost: {fallen}"
            : $"Their tower still stands. People lost: {fallen}");
        if (owner == Village || isCamp || hasToldOfSwords) return;
        hasToldOfSwords = true;
        hud.Report("Send many swords at once, or straight to the houses", AimSeconds);
    }

    private void TellOfLostTower(Tower tower, Village owner)
    {
        if (owner != Village) Report(owner, $"{NameOf(owner)} has lost a tower");
        else if (!owner.IsDefeated) hud.Tell("You have lost a tower");
    }

    private void TellOfCamp(EnemyCamp camp, Village? formerOwner, Village? newOwner)
    {
        if (newOwner == Village) return;
        if (newOwner != null)
        {
            Report(newOwner, $"{NameOf(newOwner)} has taken the camp", "rivalGains");
            offscreenMarks.Show(camp.Transform, AttentionIndicatorStyle.WokenCamp);
        }
        else if (formerOwner == Village) hud.Tell(CampLost);
        else Report(formerOwner!, $"{NameOf(formerOwner!)} has lost the camp");
    }

    private void TellOfFall(int place)
    {
        if (hasEnded || match!.Fates[place] == VillageFate.Stands) return;
        if (match.Villages[place] == Village)
        {
            affordableAtFall ??= AffordableWarriors;
            rivalsAtFall ??= match.Villages.Count(village => village != Village && !village.IsDefeated);
        }
        if (match.Villages.Count < 3) return;
        // People can't be sent to a fallen village.
        if (Commander.SelectedEntity.OrNull()?.Owner == match.Villages[place].Owner) Commander.ClearSelection();
        if (match.Villages[place] == Village) TellOfOwnFall(match.Fates[place]);
        else Report(match.Villages[place], $"{NameOf(match.Villages[place])} is out of the match");
    }
}
