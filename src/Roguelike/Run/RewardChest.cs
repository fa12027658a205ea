namespace Roguelike.Run;

/// <summary>
/// The hoard of an arena. It arrives sealed; when the wave has fallen it opens for the whole party, and every hero picks one
/// boon of his own.
/// </summary>
public sealed partial class RewardChest : Component
{
    private const float SealedGlow = .7f, SealedRange = 3.5f, OpenGlow = 2.4f, OpenRange = 9;
    private const int Cards = 3;

    private readonly Dictionary<PlayerController, List<RewardChoice>> offers = [];
    private bool opened;
    private string lastLabel = "";

    /// <summary>A hero of this machine is to choose: the cards, and whom to tell the index.</summary>
    public static event Action<IReadOnlyList<RewardChoice>, Action<int>>? OnChoicesOffered;

    /// <summary>His pick was granted, so the cards can go.</summary>
    public static event Action? OnChoicesResolved;

    /// <summary>Told once, when the last hero has chosen, with the last boon's label.</summary>
    public event Action<string>? OnOpened;

    public bool IsUnsealed { get; private set; }

    public bool Claimed { get; private set; }

    /// <summary>Shows an offer that came over the network.</summary>
    public static void OfferNetworkChoices(IReadOnlyList<RewardChoice> choices, Action<int> choose) =>
        OnChoicesOffered?.Invoke(choices, choose);

    public static void ResolveNetworkChoices() => OnChoicesResolved?.Invoke();

    public void Unseal()
    {
        if (IsUnsealed) return;
        IsUnsealed = true;
        CoopFx.Send(CoopFx.Kind.ChestUnsealed, Transform.Position, reliable: true);
        Log.Info("[Roguelike] chest unsealed");
        Run(UnsealSequence());
    }

    /// <summary>Grants a hero's card; an index outside the offer takes the nearest one.</summary>
    public void Choose(PlayerController? hero, int index)
    {
        if (Claimed || hero is null || !offers.Remove(hero, out var choices)) return;
        if (hero != null && choices.Count > 0)
        {
            var choice = choices[Math.Clamp(index, 0, choices.Count - 1)];
            choice.Grant(hero);
            lastLabel = choice.Label;
            OnChoicesResolved?.Invoke();
            JuiceKit.RewardGlow(hero.Transform.Position);
            JuiceKit.PlayBoonPick();
        }
        FinishIfEmpty();
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (!IsUnsealed || opened || RoguelikeNetworkManager.IsRemoteClient) return;
        var opener = other.Owner.GetInParents<PlayerController>();
        if (opener != null) Open(opener);
    }

    private void Open(PlayerController opener)
    {
        opened = true;
        var stats = opener.Stats;
        var rareFloor = stats != null && stats.RareFirstHoard;
        if (rareFloor) stats!.RareFirstHoard = false;
        var choices = RewardPool.GenerateChoices(opener, Cards, golden, rareFloor);
        offers[opener] = choices;
        Log.Info($"[Roguelike] chest offer -> {opener.Name}: {string.Join(" | ", choices.Select(static choice => choice.Label))}");
        // Nothing to choose from is nothing to wait for.
        if (choices.Count == 0) Choose(opener, 0);
        else OnChoicesOffered?.Invoke(choices, index => Choose(opener, index));
    }

    private void FinishIfEmpty()
    {
        if (Claimed || !opened || offers.Count > 0) return;
        Claimed = true;
        SetBeacon(open: false);
        OnOpened?.Invoke(lastLabel);
    }
}
