namespace Roguelike.Run;

/// <summary>
/// The hoard of an arena. It arrives sealed; when the wave has fallen it opens for the whole party, and every hero picks one
/// boon of his own.
/// </summary>
public sealed partial class RewardChest : Component
{
    private const float SealedGlow = .7f, SealedRange = 3.5f, OpenGlow = 2.4f, OpenRange = 9;
    private const float PartyPatience = 25;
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

    /// <summary>Somebody has stepped up to it, and the party has its cards.</summary>
    public bool IsOpened => opened;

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
        Run(CallThePlayer());
    }

    /// <summary>On a guest's machine: the party has its cards, so nothing calls him to the hoard any more.</summary>
    public void ShowClaimed()
    {
        (opened, Waiting) = (true, null);
        Claim();
    }

    /// <summary>Grants a hero's card; an index outside the offer takes the nearest one.</summary>
    public void Choose(PlayerController? hero, int index)
    {
        if (Claimed || ReferenceEquals(hero, null) || !offers.Remove(hero, out var choices)) return;
        if (hero != null && choices.Count > 0)
        {
            var choice = choices[Math.Clamp(index, 0, choices.Count - 1)];
            choice.Grant(hero);
            lastLabel = choice.Label;
            if (hero.FarPlayer.OrNull() is { } far) far.TargetBoonGranted(choice.Definition?.Name ?? choice.Label);
            else OnChoicesResolved?.Invoke();
            JuiceKit.RewardGlow(hero.Transform.Position);
            JuiceKit.PlayBoonPick();
        }
        FinishIfEmpty();
    }

    /// <summary>Who has left while his cards lay open finds them when he comes back.</summary>
    /// <param name="before">The number of the body that he had then.</param>
    public void HandBack(int before, PlayerController hero)
    {
        foreach (var (left, choices) in offers)
        {
            if (left.Id != before) continue;
            offers.Remove(left);
            Show(hero, offers[hero] = choices);
            return;
        }
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (!IsUnsealed || opened || RoguelikeNetworkManager.IsRemoteClient) return;
        var opener = other.Owner.GetInParents<PlayerController>();
        if (opener != null) Open(opener);
    }

    /// <summary>Everyone of the party who stands; alone it is who opened it.</summary>
    private static IEnumerable<PlayerController> Party(PlayerController opener) => RoguelikeNetworkManager.Host is null
        ? [opener]
        : SceneQuery.All<PlayerController>().Where(static hero => !hero.IsDead);

    private void Open(PlayerController opener)
    {
        opened = true;
        Waiting = null;
        PlayerController[] party = [.. Party(opener)];
        // All are drawn before the first is shown: who chooses at once doesn't close the chest to the others.
        foreach (var hero in party) Draw(hero);
        foreach (var hero in party) Show(hero, offers[hero]);
        if (RoguelikeNetworkManager.Host is not null) Run(ChooseForTheIdle());
    }

    private void Draw(PlayerController hero)
    {
        var stats = hero.Stats;
        var rareFloor = stats != null && stats.RareFirstHoard;
        if (rareFloor) stats!.RareFirstHoard = false;
        var choices = RewardPool.GenerateChoices(hero, Cards, Kind.OnlyTheBest, rareFloor);
        offers[hero] = choices;
        Log.Info($"[Roguelike] chest offer -> {hero.Name}: {string.Join(" | ", choices.Select(static choice => choice.Label))}");
    }

    private void Show(PlayerController hero, List<RewardChoice> choices)
    {
        if (choices.Count == 0) Run(PassOver(hero));
        else if (hero.FarPlayer.OrNull() is { } far) CoopBoons.OfferTo(far.Net.Holder, this, choices);
        else OnChoicesOffered?.Invoke(choices, index => Choose(hero, index));
    }

    /// <summary>Tells a hero who has every boon why he gets no cards. The way opens afterwards, since its own news would hide that.</summary>
    private IEnumerator<Wait> PassOver(PlayerController hero)
    {
        const float seconds = 2;
        hero.Tell("You have every upgrade already!", seconds);
        yield return Wait.Seconds(seconds);
        Choose(hero, 0);
    }

    /// <summary>A party doesn't wait for ever for one who can't make up his mind, or has left.</summary>
    private IEnumerator<Wait> ChooseForTheIdle()
    {
        yield return Wait.Seconds(PartyPatience);
        ChooseForAll();
    }

    /// <summary>Nobody's cards go with the hoard.</summary>
    public void ChooseForAll()
    {
        foreach (var hero in offers.Keys.ToArray())
        {
            if (Claimed || !offers.TryGetValue(hero, out var choices)) continue;
            Log.Info($"[Roguelike] chest auto-pick for {(hero != null ? hero.Name : "a departed hero")}");
            if (hero == null) CoopSeats.Keep(hero!, choices);
            Choose(hero, Chance.Whole(0, choices.Count));
        }
    }

    private void FinishIfEmpty()
    {
        if (Claimed || !opened || offers.Count > 0) return;
        Claim();
        OnOpened?.Invoke(lastLabel);
    }

    private void Claim()
    {
        Claimed = true;
        SetBeacon(open: false);
    }
}
