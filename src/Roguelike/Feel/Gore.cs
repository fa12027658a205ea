namespace Roguelike.Feel;

/// <summary>What heavy blows leave of a body.</summary>
public static partial class Gore
{
    public static bool Off { get; set; }

    public static void ThrallKilled(SceneObject body) { }

    public static void GiantKilled(Vector3 feet, Vector3 blow, float size) { }
}
