using System.Globalization;
using System.Numerics;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Engine.Canvas;

namespace Harness.Match;

/// <content>Checks that describe the scene in words.</content>
public sealed partial class MatchHarnessEvidence
{
    private const float FarthestShadows = 300;

    /// <summary>Word for a missing thing. Without graphics, things that are only there to be seen are missing by intention.</summary>
    private static string Absent => Platform.Current.HasGraphics ? "MISSING" : "AUTHORED_HEADLESS";

    private string[] Verify() => [CheckCurrency(), CheckFraming(), CheckLighting(), CheckShadows()];

    private static string Text(FormattableString line) => line.ToString(CultureInfo.InvariantCulture);

    private static string Text(Vector3 place) => Text($"({place.X:0.###},{place.Y:0.###},{place.Z:0.###})");

    private static string Text(Colour colour) => Text($"({colour.R:0.###},{colour.G:0.###},{colour.B:0.###},{colour.A:0.###})");

    private static string CheckCurrency()
    {
        var amount = Find.All<Label>().FirstOrDefault(static label => label.Name == "Amount" && label.Transform.Parent.OrNull()?.Name == "Chest");
        return amount == null ? $"currency HUD: resourcesText binding -> {Absent}"
            : $"currency HUD: text='{amount.Text}', active=True -> {(string.IsNullOrWhiteSpace(amount.Text) ? "MISSING" : "OK")}";
    }

    private static string CheckLighting()
    {
        var lights = Find.All<Light>().Where(static light => light.Enabled).ToArray();
        var suns = lights.Count(static light => light.IsSun);
        return suns == 0
            ? $"lighting: no directional light -> {Absent}"
            : $"lighting: {suns} directional, {lights.Length} total -> {(suns == 1 ? "OK" : "SUSPECT")}";
    }

    private static string CheckShadows()
    {
        var distance = RenderSettings.Quality.ShadowDistance;
        var issue = distance <= 0 ? "disabled" : distance > FarthestShadows ? Text($"distance>{FarthestShadows}") : "";
        return Text($"shadows: distance={distance:0} -> {(issue.Length == 0 ? "OK" : $"SUSPECT [{issue}]")}");
    }

    private string CheckFraming()
    {
        if (mainCamera == null) return "framing: no main camera -> MISSING";
        var (foes, towers, villages) = (Seen<Enemy>(), Seen<Tower>(), Seen<Village>());
        return $"framing: {foes} enemies, {towers} towers, {villages} villages -> {(foes + towers + villages > 0 ? "OK" : "EMPTY")}";

        int Seen<T>()
            where T : Component => Find.All<T>().Count(one => mainCamera.Sees(Bounds.Around(one.Transform.Position, Vector3.One)));
    }

    private void DescribeCamera()
    {
        var cameraTransform = mainCamera!.Transform;
        notes.Add(
            $"camera runtime: name='{mainCamera.Name}', scene='{mainCamera.Owner.Scene.Name}', active={mainCamera.Owner.Active}, "
            + $"enabled={mainCamera.Enabled}, position={Text(cameraTransform.Position)}, rotation={Text(cameraTransform.Rotation.Euler())}, "
            + $"forward={Text(cameraTransform.Forward)}, clear={mainCamera.Clear}, background={Text(mainCamera.Background)}, "
            + $"culling=0x{mainCamera.Layers:X8}, target={mainCamera.Target?.Name ?? "screen"}");
        var boundsOfAll = Find.All<Renderer>()
            .Where(one => one.Enabled && (mainCamera.Layers & 1u << one.Owner.Layer) != 0).Select(static one => one.Bounds).ToArray();
        var whole = boundsOfAll.Aggregate(default(Bounds), static (whole, one) => whole.With(one));
        notes.Add(boundsOfAll.Length == 0
            ? "world renderers: none enabled on camera-visible layers"
            : $"world renderers: {boundsOfAll.Length}, bounds center={Text(whole.Centre)}, size={Text(whole.Size)}, "
                + $"inFrustum={boundsOfAll.Count(box => mainCamera.Sees(box))}");
    }
}
