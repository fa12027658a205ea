namespace Roguelike.Network;

/// <summary>What the players of a shared run have to know about each other.</summary>
public static class PartyNews
{
    /// <summary>Whether several players share the run, of whom one decides for all where it goes. Guests know this as well.</summary>
    public static bool IsParty => SceneQuery.All<PlayerController>().Length > 1;
}
