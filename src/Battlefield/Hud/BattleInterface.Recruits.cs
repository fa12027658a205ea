using Battlefield.Forces;

namespace Battlefield.Hud;

// Recruits: whom the village sends out, and how many at once.
public sealed partial class BattleInterface
{
    private readonly RecruitState[] recruits = new RecruitState[Trades.All.Count];

    /// <summary>Index of the current number in <see cref="RecruitmentBatches"/>.</summary>
    private int batchIndex;

    /// <summary>Number of warriors that one tap sends out.</summary>
    public int SpawnMultiplier => RecruitmentBatches[batchIndex];

    private void BindRecruits()
    {
        for (var i = 0; i < Trades.All.Count; i++)
        {
            var trade = Trades.All[i];
            hud.Recruits.Roles[i].Press.Clicked += () =>
            {
                if (MustWait()) return;
                Sound($"recruit{trade}");
                hud.RemoveAnswer();
                Commander.SpawnWarriors(trade, SpawnMultiplier);
            };
            hud.Recruits.Roles[i].Press.DisabledTapped += Refuse;
        }
        hud.Recruits.Batch.Clicked += () => batchIndex = (batchIndex + 1) % RecruitmentBatches.Count;
        hud.Recruits.Recall.Clicked += () =>
        {
            if (!MustWait()) Commander.RecallWarriors();
        };
        Commander.SelectedEntityChanged += _ => hud.RemoveAnswer();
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

    /// <summary>Tells a player why no people set out, unless it is for their price, which is red then.</summary>
    private void Refuse()
    {
        Sound("hudRefuse");
        if (!Commander.HasAvailableWarriorDestination) hud.Answer("Choose a tower or camp you can send them to");
    }

    private void ShowRecruits(Village ownVillage)
    {
        var hasDestination = Commander.HasAvailableWarriorDestination;
        var purse = ownVillage.Purse!.CurrentResources;
        for (var i = 0; i < Trades.All.Count; i++)
        {
            var cost = ownVillage.GetTotalWarriorCost(Trades.All[i], SpawnMultiplier);
            recruits[i] = new(cost, purse >= cost, hasDestination);
        }
        hud.Recruits.Present(SpawnMultiplier, recruits);
        hud.Recruits.Batch.Interactable = RecruitmentBatches.Count > 1;
        hud.Recruits.Recall.Interactable = Commander.HasMatchCommands;
    }
}
