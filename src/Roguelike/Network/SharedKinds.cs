namespace Roguelike.Network;

/// <summary>The kinds of objects that appear on every machine of a session, and the components that only a session adds to them.</summary>
internal static class SharedKinds
{
    /// <summary>The index of a kind is its number in messages.</summary>
    private static readonly NetworkTemplate[] Kinds =
    [
        new(FighterTemplates.Hero, static made =>
        {
            Body(made);
            made.Add<HeroNetwork>();
            made.Add<CoopRunStats>();
            if (Platform.Current.HasGraphics) made.Add<HeroMark>();
        }),
        new(FighterTemplates.Kinsman, static made =>
        {
            Body(made);
            made.Add<NetworkKinsmanWire>();
        }),
        new(FighterTemplates.Thrall, Thrall),
        new(FighterTemplates.Slinger, Thrall),
        new(FighterTemplates.Ambusher, Thrall),
        new(FighterTemplates.Giant, Giant),
        new(FighterTemplates.Smith, Giant),
        new(FighterTemplates.SwordGiant, Giant),
        new(HoardTemplates.Chest, static made => made.Add<NetworkHoardWire>()),
        new(UlmarRock.Boulder, static made =>
        {
            made.Add<NetworkTransform>();
            // The boulder flies on the host. On a guest's machine it only follows.
            if (RoguelikeNetworkManager.IsRemoteClient) made.Get<RigidBody>()!.Enabled = false;
        }),
        .. FighterTemplates.Thralls.Skip(1).Select(static other => new NetworkTemplate(other, Thrall)),
    ];

    /// <summary>Returns the number by which messages name a template.</summary>
    public static byte NumberOf(Template template) => Array.FindIndex(Kinds, kind => ReferenceEquals(kind.Body, template)) is >= 0 and var found
        ? (byte)found
        : throw new ArgumentException($"{template.Name} is not among the things that a session shares.");

    public static void List(Dictionary<byte, NetworkTemplate> into)
    {
        for (byte i = 0; i < Kinds.Length; i++) into.Add(i, Kinds[i]);
    }

    private static void Body(SceneObject made)
    {
        made.Add<NetworkTransform>();
        made.Add<NetworkHealthWire>();
        made.Add<NetworkRigWire>();
    }

    private static void Thrall(SceneObject made)
    {
        Body(made);
        made.Add<NetworkThrallDressWire>();
        made.Add<NetworkWindupWire>();
    }

    private static void Giant(SceneObject made)
    {
        Body(made);
        made.Add<NetworkAffixWire>();
        made.Add<NetworkSerpentWire>();
        made.Add<NetworkWindupWire>();
    }
}
