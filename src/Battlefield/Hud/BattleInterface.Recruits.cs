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

    private readonly RecruitState[] recruits = new RecruitState[Trades.All.Count];

    /// <summary>Index of the current number in <see cref="RecruitmentBatches"/>.</summary>
    private int batchIndex;

    private Routine? marking;

    /// <summary>Number of warriors that one tap sends out.</summary>
    public int SpawnMultiplier => RecruitmentBatches[batchIndex];

    private void BindRecruits()
    {
        for (var i = 0; i < Trades.All.Count; i++)
        {
            var (trade, index) = (Trades.All[i], i);
            hud.Recruits.Roles[i].Press.Clicked += () =>
            {
                if (MustWait()) return;
                Sound($"recruit{trade}");
                hud.RemoveAnswer();
                TellOfRoom(recruits[index]);
                Commander.SpawnWarriors(trade, SpawnMultiplier);
            };
            hud.Recruits.Roles[i].Press.DisabledTapped += () => Refuse(trade, recruits[index]);
        }
        hud.Recruits.Batch.Clicked += () => batchIndex = (batchIndex + 1) % RecruitmentBatches.Count;
        hud.Recruits.Recall.Clicked += () =>
        {
            if (!MustWait()) Commander.RecallWarriors();
        };
        Commander.SelectedEntityChanged += TellOfPlace;
        Commander.View.PointerInput.TappedThrough += pixel =>
        {
            // A tap beside the cards never clears the selection, since it may have been meant for one of them.
            if (hud.IsAboveCards(pixel)) Commander.Click(pixel, rested: true);
        };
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
        hud.Answer(WhyNotRecruit(trade, state));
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
        return isLargestBatch && Village.Purse!.CurrentResources >= Village.GetTotalWarriorCost(trade, 1)
            ? $"Not enough gold for {SpawnMultiplier}. Press x{SpawnMultiplier} to send one by one"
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
        var attacks = hasDestination && IsRivals(Commander.SelectedDestination!);
        var coming = garrison != null ? ownVillage.GetAssignedWarriors(Commander.SelectedDestination) : default;
        for (var i = 0; i < Trades.All.Count; i++)
        {
            var cost = ownVillage.GetTotalWarriorCost(Trades.All[i], SpawnMultiplier);
            recruits[i] = new(
                cost, purse >= cost, hasDestination, garrison != null ? NeedOf(Trades.All[i], garrison, coming) : null, SpawnMultiplier, attacks);
            if (ownVillage.Get<WarriorPrices>()!.GetPriceMultiplier(Trades.All[i]) >= DearerPriceFactor) TellOnce(DearerWords);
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
        if (chosen.OrNull()?.Get<Tower>().OrNull() is not { } tower || tower.OwnerVillage.OrNull() is { } owner && owner != Village) return;
        if (tower.Get<TowerWarriorAcceptor>().OrNull() is { BuildersForRepair: > 0 } && !tower.Level.IsMaxLevel)
            hud.Answer("Builders mend the walls before building higher");
        else if (tower.Level.IsMaxLevel) hud.Answer("Top level. Archers and swords still strengthen it");
    }
}
