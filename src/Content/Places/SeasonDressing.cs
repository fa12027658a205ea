using Engine;

namespace Content.Places;

/// <summary>Shows groups that belong to a single theme while that theme's weather is on.</summary>
public sealed class SeasonDressing : Component
{
    private readonly List<(string Theme, SceneObject Group)> groups = [];
    private ArenaTheme? shown;

    public void Add(string theme, SceneObject group)
    {
        groups.Add((theme, group));
        group.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        if (shown == Weather.Now) return;
        shown = Weather.Now;
        foreach (var (theme, group) in groups) group.SetActive(theme == shown.Name);
    }
}
