using Battlefield.Forces;

namespace Battlefield.Hud;

// Whom the village sends out, and how many at once.
public sealed partial class UIController
{
    private static readonly WarriorType[] Trades = [WarriorType.Builder, WarriorType.Archer, WarriorType.Swordsman];

    private readonly RecruitState[] recruits = new RecruitState[Trades.Length];
    private int batch;

    /// <summary>How many go with one tap.</summary>
    public int SpawnMultiplier => RecruitmentBatches[batch];

    private void BindRecruits()
    {
        for (var i = 0; i < Trades.Length; i++)
        {
            var (trade, at) = (Trades[i], i);
            hud.Recruits.Roles[i].Press.Clicked += () => Controller.SpawnWarriors(trade, SpawnMultiplier);
            hud.Recruits.Roles[i].Press.Refused += () =>
                hud.Tell(recruits[at].Available ? "Not enough gold yet" : "First tap the tower or camp they should go to");
        }
        hud.Recruits.Batch.Clicked += () => batch = (batch + 1) % RecruitmentBatches.Count;
        hud.Recruits.Recall.Clicked += Controller.RecallWarriors;
    }

    private void ShowRecruits(Village own)
    {
        var hasDestination = Controller.HasAvailableWarriorDestination;
        var purse = own.ResourceManager!.CurrentResources;
        for (var i = 0; i < Trades.Length; i++)
        {
            var cost = own.GetTotalWarriorCost(Trades[i], SpawnMultiplier);
            recruits[i] = new(cost, purse >= cost, hasDestination);
        }
        hud.Recruits.Present(SpawnMultiplier, recruits);
        hud.Recruits.Batch.Interactable = RecruitmentBatches.Count > 1;
        hud.Recruits.Recall.Interactable = Controller.HasMatchCommands;
    }
}
