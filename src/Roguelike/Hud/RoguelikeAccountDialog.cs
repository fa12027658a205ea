namespace Roguelike.Hud;

/// <summary>Signing in. Without an online service it never opens.</summary>
public static partial class RoguelikeAccountDialog
{
    public static bool AnyOpen => false;

    public static bool BlocksGameInput => false;
}
