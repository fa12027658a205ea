using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Strongholds;
using Battlefield.View;
using Engine.Canvas;

namespace Harness.Replay;

/// <summary>Looks around in the running game, whichever of the two it is.</summary>
internal static class ReplaySurvey
{
    /// <summary>Whatever is fainter can't be seen.</summary>
    private const float Faintest = .02f;

    /// <summary>The names from the root down to an object.</summary>
    public static string PathOf(Transform place) =>
        place.Parent.OrNull() is { } parent ? $"{PathOf(parent)}/{place.Name}" : place.Name;

    /// <summary>The only active object of a kind at a path.</summary>
    public static T Single<T>(string path)
        where T : Component
    {
        var found = Find.All<T>().Where(one => PathOf(one.Transform) == path).ToArray();
        return found is [var only] ? only : throw new InvalidOperationException($"{found.Length} objects of kind {typeof(T).Name} are at \"{path}\".");
    }

    /// <summary>What lies under a point and takes pointers, the topmost first.</summary>
    public static List<Graphic> Under(Vector2 point)
    {
        List<Graphic> found = [];
        PointerEvents.Find(point, found);
        return found;
    }

    public static void Fill(ReplaySnapshot state, Vector2? pointer)
    {
        var camera = Camera.Main;
        (state.Scene, state.Width, state.Height) = (Game.Scene.Name, Screen.Width, Screen.Height);
        (state.Time, state.TimeScale) = (Clock.Now, Clock.Scale);
        state.Raycast = pointer is { } at ? string.Join(';', Under(at).Select(static found => PathOf(found.Transform))) : "native-input";
        if (camera != null)
        {
            state.CameraPosition = camera.Transform.Position;
            (state.WorldRenderWidth, state.WorldRenderHeight) = ((int)(Screen.Width * camera.Scale), (int)(Screen.Height * camera.Scale));
        }
        FillBattle(state, camera);
        foreach (var button in Find.All<Button>())
        {
            var words = button.Owner.GetAllInChildren<Label>().Select(static label => label.Text).Where(static text => text.Length > 0);
            if (IsSeen(button.Transform)) state.Buttons.Add(Bounds(button, button.IsUsable, string.Join(' ', words)));
        }
        foreach (var graphic in Find.All<Graphic>())
        {
            var isSeen = graphic.Enabled && graphic.Colour.A > Faintest && IsSeen(graphic.Transform);
            if (graphic is Label label) Add(label, isSeen);
            else if (isSeen) state.UiRegions.Add(Bounds(graphic, true));
        }

        void Add(Label label, bool isSeen)
        {
            if (label.Text.Length == 0) return;
            if (isSeen && !string.IsNullOrWhiteSpace(label.Text)) state.Texts.Add(label.Text);
            var laid = label.Laid;
            var way = label.Box.ToScreen;
            state.TextMetrics.Add(new()
            {
                Name = PathOf(label.Transform), Text = label.Text, Size = laid.FontSize,
                Pixels = laid.FontSize * new Vector2(way.M21, way.M22).Length(), Overflow = laid.Overflows,
                Bounds = Bounds(label, true), Visible = isSeen,
            });
        }
    }

    private static void FillBattle(ReplaySnapshot state, Camera? camera)
    {
        (state.Warriors, state.Enemies) = (Find.All<WarriorAI>().Length, Find.All<Enemy>().Length);
        if (Find.First<CameraMove>() is { } rig) state.CameraRigPosition = rig.Transform.Position;
        if (Find.First<TowerDefenseController>() is { } controller)
        {
            state.Selected = controller.SelectedEntity.OrNull()?.Name ?? "";
            if (controller.LocalVillage.OrNull() is { } village)
                (state.LocalVillage, state.LocalVillageHealth) = (PathOf(village.Transform), village.Get<HealthComponent>()!.CurrentHealth);
        }
        foreach (var tower in Find.All<Tower>())
        {
            var seen = camera != null ? camera.WorldToScreen(tower.Transform.Position) : default;
            state.Towers.Add(new()
            {
                Name = PathOf(tower.Transform), X = seen.X, Y = seen.Y, Enabled = seen.Z > 0, Position = tower.Transform.Position,
                Level = tower.TowerLevelController.CurrentLevel, Health = tower.Health, Archers = tower.ArchersCount,
            });
        }
    }

    private static ReplayItem Bounds(Component thing, bool isEnabled, string text = "")
    {
        var (low, high) = thing.Get<Box>()!.OnScreen();
        var (middle, size) = ((low + high) / 2, high - low);
        return new()
        {
            Name = PathOf(thing.Transform), Text = text, X = middle.X, Y = middle.Y, Width = size.X, Height = size.Y, Enabled = isEnabled,
        };
    }

    /// <summary>Whether no group above it has faded it out.</summary>
    private static bool IsSeen(Transform place)
    {
        var alpha = 1f;
        for (var at = place; at != null; at = at.Parent)
            if (at.Owner.Get<FadeGroup>() is { } group) alpha *= group.Alpha;
        return alpha > Faintest;
    }
}
