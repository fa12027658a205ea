using Battlefield.Forces;
using Content.Strongholds.Marks;

namespace Battlefield.Hud;

// Whom the village sends out, and how many at once.
public sealed partial class UIController
{
    private static readonly WarriorType[] Trades = [WarriorType.Builder, WarriorType.Archer, WarriorType.Swordsman];

    private readonly RecruitState[] recruits = new RecruitState[Trades.Length];
    private int batch;
    private Routine? pointing;

    /// <summary>How many go with one tap.</summary>
    public int SpawnMultiplier => RecruitmentBatches[batch];

    private void BindRecruits()
    {
        for (var i = 0; i < Trades.Length; i++)
        {
            var (trade, at) = (Trades[i], i);
            hud.Recruits.Roles[i].Press.Clicked += () =>
            {
                Sound($"recruit{trade}");
                Controller.SpawnWarriors(trade, SpawnMultiplier);
            };
            hud.Recruits.Roles[i].Press.Refused += () => Refuse(recruits[at]);
        }
        hud.Recruits.Batch.Clicked += () => batch = (batch + 1) % RecruitmentBatches.Count;
        hud.Recruits.Recall.Clicked += Controller.RecallWarriors;
    }

    /// <summary>Says why nobody goes, and shows where they could go.</summary>
    private void Refuse(RecruitState state)
    {
        Sound("hudRefuse");
        hud.Tell(state.Available ? "Not enough gold yet" : "First tap the tower or camp they should go to");
        if (!state.Available && pointing is not { IsDone: false }) pointing = Run(PointOut());
    }

    private IEnumerator<Wait> PointOut()
    {
        const float wide = 19;
        var rings = Find.All<WarriorDestination>().Where(place => place.Get<DestinationSelectionTarget>() != null && Controller.CanSendTo(place))
            .Select(static place => GroundMarks.Select(place.Transform.Position, wide)).ToArray();
        yield return Wait.RealSeconds(BattleHud.NoticeSeconds);
        foreach (var ring in rings) ring.Owner.Destroy();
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
