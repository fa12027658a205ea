using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Strongholds.Marks;

namespace Battlefield.Hud;

// Recruits: whom the village sends out, and how many at once.
public sealed partial class BattleInterface
{
    private const string DearerWords = "The more you have out, the more the next costs";

    /// <summary>Factor on the first price from which a refusal blames the price, and not the gold that is missing.</summary>
    private const float CrowdedPriceFactor = 2;

    /// <summary>Factor on the first price from which the player is told why prices rise, once in a battle.</summary>
    private const float DearerPriceFactor = 1.5f;

    /// <summary>Real seconds after a tap in which another one on the same card may be a slip.</summary>
    private const double DoubleTapSeconds = .5;

    private readonly RecruitState[] recruits = new RecruitState[Trades.All.Count];

    /// <summary>Index of the current number in <see cref="RecruitmentBatches"/>.</summary>
    private int batchIndex;

    /// <summary>The people whom the last tap sent, and its real time.</summary>
    private (WarriorType Trade, int Count, double At) lastSent;

    /// <summary>Real time until which another press on the button recalls people whom a tower or camp still awaits.</summary>
    private double recallUntil;

    private Routine? marking;
    private bool hasToldWhyDearer;

    /// <summary>Why people couldn't be sent or a buff bought, as the player was last told.</summary>
    private string refusal = "";

    /// <summary>Most warriors that one tap sends out.</summary>
    public int SpawnMultiplier => RecruitmentBatches[batchIndex];

    private void BindRecruits()
    {
        for (var i = 0; i < Trades.All.Count; i++)
        {
            var (trade, index) = (Trades.All[i], i);
            hud.Recruits.Roles[i].Press.Clicked += () =>
            {
                if (MustWait() || IsSlip(trade, recruits[index])) return;
                lastSent = (trade, recruits[index].Batch, Clock.RealNow);
                Sound($"recruit{trade}");
                hud.RemoveNotice(refusal);
                TellOfRoom(recruits[index]);
                Commander.SpawnWarriors(trade, recruits[index].Batch);
                help?.MarkLearned(NarrativeBeat.RaiseTower);
            };
            hud.Recruits.Roles[i].Press.DisabledTapped += () => Refuse(trade, recruits[index]);
        }
        hud.Recruits.Batch.Clicked += () => batchIndex = (batchIndex + 1) % RecruitmentBatches.Count;
        hud.Recruits.Recall.Clicked += () =>
        {
            if (MustWait()) return;
            if (Clock.RealNow >= recallUntil && CostsPeople(Village!))
            {
                recallUntil = Clock.RealNow + BattleHud.NoticeSeconds;
                hud.Answer("A recall loses the gold you paid. Press again");
                return;
            }
            recallUntil = 0;
            Commander.RecallWarriors();
            hud.Answer("Everyone not fighting is coming back");
        };
        Commander.SelectedEntityChanged += TellOfPlace;
        Commander.View.PointerInput.TappedThrough += pixel =>
        {
            // A tap beside the cards never clears the selection, since it may have been meant for one of them.
            if (hud.IsAboveCards(pixel)) Commander.Click(pixel, rested: true);
        };
    }

    /// <summary>
    /// Whether a tap is the second of two quick ones, of which the first sent the last people that a place lacked. It would buy a whole
    /// batch of guards.
    /// </summary>
    private bool IsSlip(WarriorType trade, RecruitState state) => state.Need is { Open: 0 }
        && trade == lastSent.Trade && state.Batch > lastSent.Count && Clock.RealNow - lastSent.At < DoubleTapSeconds;

    /// <summary>
    /// Whether a recall would turn back people who attack a rival, or for whom there is room where they are going. The village pays nothing
    /// for those who come home.
    /// </summary>
    private bool CostsPeople(Village village)
    {
        foreach (var warrior in village.OwnedWarriors)
        {
            if (warrior != null && warrior.IsAlive && warrior.Destination.OrNull() is { } goal
                && (IsRivals(goal) || goal.Get<Garrison>().OrNull()?.Missing[warrior.WarriorType] > 0)) return true;
        }
        return false;
    }

    /// <summary>Selects the tower or camp whose mark the player has pressed, so that he can send people there at once.</summary>
    private void SelectMarked(Transform marked)
    {
        if (!abilities.IsTargeting && marked.Get<Stronghold>().OrNull()?.Get<WarriorDestination>() is { } place && Commander.CanSendTo(place))
            Commander.SelectDestination(place);
    }

    /// <summary>Whether the match hasn't begun or is paused, so that orders have no effect.</summary>
    private bool IsIdle => match != null && (!match.IsRunning || SceneSimulation.IsPaused(match));

    /// <summary>Whether an order would be lost now. If so, the player is told why.</summary>
    private bool MustWait()
    {
        if (!IsIdle) return false;
        Sound("hudRefuse");
        hud.Answer(match!.IsRunning ? "The match is waiting for another player" : "The match begins when your rival arrives");
        return true;
    }

    /// <summary>Says why people can't be sent, and marks the places that they could go to.</summary>
    private void Refuse(WarriorType trade, RecruitState state)
    {
        Sound("hudRefuse");
        hud.Answer(refusal = WhyNotRecruit(trade, state));
        if (!state.Available && marking is not { IsDone: false }) marking = Run(MarkDestinations());
    }

    private string WhyNotRecruit(WarriorType trade, RecruitState state)
    {
        var chosen = Commander.SelectedEntity;
        if (IsForeignRuin(chosen)) return WhyNotRaise(chosen!);
        if (IsForeignCamp(chosen)) return NoWay;
        if (!state.Available) return "First choose a tower or camp to send them to";
        if (Village!.Get<WarriorPrices>()!.GetPriceMultiplier(trade) >= CrowdedPriceFactor) return DearerWords;
        // One more tap on the button for the batch leads from the largest back to single warriors.
        var isLargestBatch = batchIndex > 0 && batchIndex == RecruitmentBatches.Count - 1;
        return isLargestBatch && state.Batch > 1 && Village.Purse!.CurrentResources >= Village.GetTotalWarriorCost(trade, 1)
            ? $"Not enough gold for {state.Batch}. Press x{SpawnMultiplier} to send one by one"
            : TooLittleGold;
    }

    private IEnumerator<Wait> MarkDestinations()
    {
        var rings = Find.All<WarriorDestination>().Where(place => place.Get<DestinationSelectionTarget>() != null && Commander.CanSendTo(place))
            .Select(static place => GroundMarks.Select(place.Transform.Position, ScreenSize.Ring)).ToArray();
        yield return Wait.RealSeconds(BattleHud.NoticeSeconds);
        foreach (var ring in rings) ring.Owner.Destroy();
    }

    private void ShowRecruits(Village ownVillage)
    {
        var hasDestination = Commander.HasAvailableWarriorDestination;
        var purse = ownVillage.Purse!.CurrentResources;
        var garrison = hasDestination ? Commander.SelectedGarrison : null;
        // Recruits who are sent to the place where they start march on a rival as well.
        var attacks = hasDestination && (IsRivals(Commander.SelectedDestination!) || ownVillage.IsWarriorSpawnPoint(Commander.SelectedDestination));
        var coming = garrison != null ? ownVillage.GetAssignedWarriors(Commander.SelectedDestination) : default;
        for (var i = 0; i < Trades.All.Count; i++)
        {
            RecruitNeed? need = garrison != null ? NeedOf(Trades.All[i], garrison, coming) : null;
            // Where nobody is lacking, the player wants guards at the gate, so a full batch sets out.
            var batch = need is { Open: > 0 and var open } ? Math.Min(SpawnMultiplier, open) : SpawnMultiplier;
            var cost = ownVillage.GetTotalWarriorCost(Trades.All[i], batch);
            recruits[i] = new(cost, purse >= cost, hasDestination, need, batch, attacks);
            if (hasToldWhyDearer || ownVillage.Get<WarriorPrices>()!.GetPriceMultiplier(Trades.All[i]) < DearerPriceFactor) continue;
            hasToldWhyDearer = true;
            hud.Tell(DearerWords);
        }
        hud.Recruits.Present(SpawnMultiplier, recruits);
        hud.Recruits.Batch.Interactable = RecruitmentBatches.Count > 1;
        hud.Recruits.Recall.Interactable = Commander.HasMatchCommands;
    }

    private bool IsRivals(WarriorDestination place) => match != null && HolderOf(place).OrNull() is { } holder && !IsAlly(holder);

    private static Village? HolderOf(WarriorDestination place) =>
        place.Get<Village>().OrNull() ?? place.Get<Tower>().OrNull()?.OwnerVillage.OrNull() ?? place.Get<EnemyCamp>().OrNull()?.OwnerVillage.OrNull();

    private static RecruitNeed NeedOf(WarriorType trade, Garrison garrison, TradeCounts coming)
    {
        var (inside, room) = (garrison.Inside, garrison.Room);
        if (trade != WarriorType.Builder) return new(inside[trade], coming[trade], room[trade]);
        var tower = garrison.Get<Tower>().OrNull();
        return new(
            inside.Builders, coming.Builders, room.Builders,
            tower.OrNull()?.Get<TowerWarriorAcceptor>().OrNull()?.BuildersForRepair ?? 0, tower != null && tower.Level.IsMaxLevel);
    }

    private void TellOfWalls(EntitySelectionTarget? chosen)
    {
        if (chosen.OrNull()?.Get<Tower>().OrNull() is not { } tower || IsRivals(tower.Get<WarriorDestination>()!)
            || IsAlliesTower(tower.Get<WarriorDestination>()!)) return;
        if (tower.Get<TowerWarriorAcceptor>().OrNull() is { BuildersForRepair: > 0 } && !tower.Level.IsMaxLevel)
            ShowPlaceNotice("Builders mend the walls before building higher");
        else if (tower.Level.IsMaxLevel) ShowPlaceNotice("Top level. Archers and swords still strengthen it");
    }
}
