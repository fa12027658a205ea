namespace Roguelike.Network;

/// <summary>Lets a guest's hero choose from a hoard: the cards are sent to the guest's machine, and the choice comes back.</summary>
public static class CoopBoons
{
    private const int MostCards = 6;

    static CoopBoons()
    {
        Codecs.Register<OfferMessage>(
            static (to, offer) =>
            {
                to.Unsigned(offer.ChestNetId);
                to.List(offer.Labels);
                to.List(offer.Descriptions);
                to.Bytes(offer.Rarities);
            },
            static from => new(from.UInt(), from.List<string>(), from.List<string>(), from.Bytes().ToArray()));
        Codecs.Register<PickMessage>(
            static (to, pick) =>
            {
                to.Unsigned(pick.ChestNetId);
                to.Signed(pick.Index);
            },
            static from => new(from.UInt(), from.Int()));
    }

    public static void RegisterServerHandlers(Handlers handlers) => handlers.Register<PickMessage>(HandlePick);

    public static void RegisterClientHandlers(Handlers handlers) => handlers.Register<OfferMessage>(HandleOffer);

    public static void OfferTo(Connection? connection, RewardChest chest, IReadOnlyList<RewardChoice> choices)
    {
        if (connection is null || RoguelikeNetworkManager.IdOf(chest) is not (> 0 and var id)) return;
        connection.Send(new OfferMessage(
            id, [.. choices.Select(static card => card.Label)], [.. choices.Select(static card => card.Description)],
            [.. choices.Select(static card => (byte)card.Rarity)]));
    }

    /// <summary>Returns the cards of an offer. The look and the cost of a boon aren't sent, since this machine knows them.</summary>
    internal static RewardChoice[] Cards(OfferMessage offer) =>
    [
        .. offer.Labels.Take(MostCards).Select((label, i) =>
        {
            // A further copy of an ability has a name of its own.
            var boon = BoonCatalog.All.FirstOrDefault(boon => boon.Name == label || RewardPool.UpgradeLabel(boon.Name) == label);
            return new RewardChoice(
                label, offer.Descriptions.ElementAtOrDefault(i) ?? "", boon?.Cost ?? "",
                (BoonRarity)Math.Min(offer.Rarities.ElementAtOrDefault(i), (byte)BoonRarity.Legendary),
                boon, PartyWide: false, Offensive: false);
        }),
    ];

    private static void HandleOffer(Connection host, OfferMessage offer)
    {
        RewardChest.OfferNetworkChoices(Cards(offer), index =>
        {
            host.Send(new PickMessage(offer.ChestNetId, index));
            RewardChest.ResolveNetworkChoices();
            JuiceKit.PlayBoonPick();
        });
    }

    private static void HandlePick(Connection sender, PickMessage pick)
    {
        var picker = sender.Player != null ? sender.Player.Get<PlayerController>() : null;
        RoguelikeNetworkManager.Find(pick.ChestNetId).OrNull()?.Get<RewardChest>().OrNull()?.Choose(picker, pick.Index);
    }

    internal readonly record struct OfferMessage(uint ChestNetId, string[] Labels, string[] Descriptions, byte[] Rarities);

    internal readonly record struct PickMessage(uint ChestNetId, int Index);
}
