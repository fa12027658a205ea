namespace Roguelike.Run;

/// <summary>
/// The hoard of an arena. It arrives sealed; when the wave has fallen it opens for the whole party, and every hero picks one
/// boon of his own.
/// </summary>
public sealed partial class RewardChest : Component
{
    /// <summary>Brightness of the chest's light while it is sealed or empty, and while it waits for a hero.</summary>
    private const float SealedGlow = .7f, OpenGlow = 2.4f;

    /// <summary>Metres that the light reaches in the same two cases.</summary>
    private const float SealedRange = 3.5f, OpenRange = 9;

    /// <summary>Seconds after which a shared run chooses for heroes who haven't.</summary>
    private const float ChoiceTimeoutSeconds = 25;

    private const int CardCount = 3;

    private readonly Dictionary<PlayerController, List<RewardChoice>> offers = [];
    private bool opened;
    private string lastLabel = "";

    /// <summary>
    /// Raised when a hero of this machine is to choose, with the cards and the function that takes the index of the chosen one.
    /// </summary>
    public static event Action<IReadOnlyList<RewardChoice>, Action<int>>? OnChoicesOffered;

    /// <summary>Raised when the choice was granted, so that the cards can be hidden.</summary>
    public static event Action? OnChoicesResolved;

    /// <summary>Raised once, when the last hero has chosen, with the label of the last boon.</summary>
    public event Action<string>? OnOpened;

    /// <summary>The open hoard to which no hero has gone yet.</summary>
    public static RewardChest? Waiting { get; private set; }

    public bool IsUnsealed { get; private set; }

    public bool Claimed { get; private set; }

    /// <summary>Whether a hero has stepped up to the hoard, so that the party has its cards.</summary>
    public bool IsOpened => opened;

    /// <summary>Shows an offer that came from the host.</summary>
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
        Waiting = this;
    }

    /// <summary>Called on a guest's machine when the party has its cards, so that the hoard no longer waits for him.</summary>
    public void ShowClaimed()
    {
        opened = true;
        Waiting = null;
        Claim();
    }

    /// <summary>Grants a hero the card that he has chosen. An index outside the offer takes the nearest card.</summary>
    public void Choose(PlayerController? hero, int index)
    {
        if (Claimed || ReferenceEquals(hero, null) || !offers.Remove(hero, out var choices)) return;
        if (hero != null && choices.Count > 0)
        {
            var choice = choices[Math.Clamp(index, 0, choices.Count - 1)];
            choice.Grant(hero);
            lastLabel = choice.Label;
            if (hero.RemotePlayer.OrNull() is { } remotePlayer) remotePlayer.TargetBoonGranted(choice.Definition?.Name ?? choice.Label);
            else OnChoicesResolved?.Invoke();
            CoopFx.Show(CoopFx.Kind.Glow, hero.Transform.Position);
            JuiceKit.PlayBoonPick();
        }
        FinishIfEmpty();
    }

    /// <summary>Shows a player who left while choosing the same cards again when he comes back.</summary>
    /// <param name="previousId">Number of the body that he had before.</param>
    public void OfferAgain(int previousId, PlayerController hero)
    {
        foreach (var (formerHero, choices) in offers)
        {
            if (formerHero.Id != previousId) continue;
            offers.Remove(formerHero);
            Show(hero, offers[hero] = choices);
            return;
        }
    }

    protected override void OnDestroy()
    {
        if (Waiting == this) Waiting = null;
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (!IsUnsealed || opened || RoguelikeNetworkManager.IsRemoteClient) return;
        var opener = other.Owner.GetInParents<PlayerController>();
        // Cards for a fallen hero would cover the page at the end of the run.
        if (opener != null && !opener.IsDead) Open(opener);
    }

    /// <summary>Returns all heroes of the party who stand. Without a session, that is the one who opened the hoard.</summary>
    private static IEnumerable<PlayerController> Party(PlayerController opener) => RoguelikeNetworkManager.Host is null
        ? [opener]
        : SceneQuery.All<PlayerController>().Where(static hero => !hero.IsDead);

    private void Open(PlayerController opener)
    {
        opened = true;
        Waiting = null;
        PlayerController[] party = [.. Party(opener)];
        // All cards are drawn before the first are shown. Otherwise a hero who chooses at once would close the hoard to the others.
        foreach (var hero in party) Draw(hero);
        foreach (var hero in party) Show(hero, offers[hero]);
        if (RoguelikeNetworkManager.Host is not null) Run(ChooseForIdle());
    }

    private void Draw(PlayerController hero)
    {
        var stats = hero.Stats;
        var rareFloor = stats != null && stats.RareFirstHoard;
        if (rareFloor) stats!.RareFirstHoard = false;
        var choices = RewardPool.GenerateChoices(hero, CardCount, Kind.OffersOnlyBest, rareFloor);
        offers[hero] = choices;
        Log.Info($"[Roguelike] chest offer -> {hero.Name}: {string.Join(" | ", choices.Select(static choice => choice.Label))}");
    }

    private void Show(PlayerController hero, List<RewardChoice> choices)
    {
        if (choices.Count == 0) Run(ExplainNoCards(hero));
        else if (hero.RemotePlayer.OrNull() is { } remotePlayer) CoopBoons.OfferTo(remotePlayer.Identity.OwnerConnection, this, choices);
        else OnChoicesOffered?.Invoke(choices, index => Choose(hero, index));
    }

    /// <summary>Tells a hero who has every boon why he gets no cards. The way opens afterwards, since its own news would hide that.</summary>
    private IEnumerator<Wait> ExplainNoCards(PlayerController hero)
    {
        const float seconds = 2;
        hero.Tell("You have every upgrade already!", seconds);
        yield return Wait.Seconds(seconds);
        Choose(hero, 0);
    }

    /// <summary>Chooses for heroes who can't make up their minds or have left, so that the party doesn't wait for ever.</summary>
    private IEnumerator<Wait> ChooseForIdle()
    {
        yield return Wait.Seconds(ChoiceTimeoutSeconds);
        ChooseForAll();
    }

    /// <summary>Chooses a card at random for every hero who hasn't chosen yet, so that no offer is lost with the hoard.</summary>
    public void ChooseForAll()
    {
        foreach (var hero in offers.Keys.ToArray())
        {
            if (Claimed || !offers.TryGetValue(hero, out var choices)) continue;
            Log.Info($"[Roguelike] chest auto-pick for {(hero != null ? hero.Name : "a departed hero")}");
            if (hero == null) CoopSeats.KeepCards(hero!, choices);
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
