namespace Roguelike.Scenes;

/// <summary>Furnishes the home village when it is shown for the first time.</summary>
public sealed class VillageScenery : Component
{
    public SceneObject[] Towers { get; set; } = [];

    protected override void OnCreate() => HomeVillage.AddScenery(Transform, Towers);
}
