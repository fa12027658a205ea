using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Content.Strongholds.Marks;

namespace Battlefield.Hud;

// Whom the village sends out, and how many at once.
public sealed partial class UIController
{
    private static readonly WarriorType[] Trades = [WarriorType.Builder, WarriorType.Archer, WarriorType.Swordsman];

    /// <summary>From so many times the first price on it is no longer the purse that is too small.</summary>
    private const float Crowded = 2;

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
                help?.Learn(NarrativeBeat.RaiseTower);
            };
            hud.Recruits.Roles[i].Press.Refused += () => Refuse(trade, recruits[at]);
        }
        hud.Recruits.Batch.Clicked += () => batch = (batch + 1) % RecruitmentBatches.Count;
        hud.Recruits.Recall.Clicked += Controller.RecallWarriors;
    }

    /// <summary>Says why nobody goes, and shows where they could go.</summary>
    private void Refuse(WarriorType trade, RecruitState state)
    {
        Sound("hudRefuse");
        var isCrowded = Village!.Get<WarriorManager>()!.GetPriceMultiplier(trade) >= Crowded;
        hud.Tell(!state.Available ? "First tap the tower or camp they should go to"
            : isCrowded ? "The more are out there, the dearer the next" : "Not enough gold yet");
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
