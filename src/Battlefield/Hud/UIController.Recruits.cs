using Battlefield.Forces;

namespace Battlefield.Hud;

// Whom the village sends out, and how many at once.
public sealed partial class UIController
{
    private static readonly WarriorType[] Trades = [WarriorType.Builder, WarriorType.Archer, WarriorType.Swordsman];

    private int batch;

    /// <summary>How many go with one tap.</summary>
    public int SpawnMultiplier => RecruitmentBatches[batch];

    private void BindRecruits()
    {
        for (var i = 0; i < Trades.Length; i++)
        {
            var trade = Trades[i];
            hud.Recruits.Roles[i].Press.Clicked += () => Controller.SpawnWarriors(trade, SpawnMultiplier);
        }
        hud.Recruits.Batch.Clicked += () => batch = (batch + 1) % RecruitmentBatches.Count;
        hud.Recruits.Recall.Clicked += Controller.RecallWarriors;
    }

    private void ShowRecruits(Village own)
    {
        var hasDestination = Controller.HasAvailableWarriorDestination;
        var purse = own.ResourceManager!.CurrentResources;
        Span<RecruitState> states = new RecruitState[Trades.Length];
        for (var i = 0; i < Trades.Length; i++)
        {
            var cost = own.GetTotalWarriorCost(Trades[i], SpawnMultiplier);
            states[i] = new(Numbers.Compact(cost), purse >= cost, hasDestination);
        }
        hud.Recruits.Present(SpawnMultiplier, states);
        hud.Recruits.Batch.Interactable = RecruitmentBatches.Count > 1;
        hud.Recruits.Recall.Interactable = Controller.HasMatchCommands;
    }
}
