namespace Roguelike.Feel;

/// <summary>How a hidden hero looks.</summary>
[OnlyOne]
public sealed partial class ConcealedLook : Component
{
    public bool On { get; set; }

    public static ConcealedLook For(SceneObject hero) => hero.Add<ConcealedLook>();
}
