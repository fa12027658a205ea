using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>Announces deeds during a run, one after the other.</summary>
internal sealed class DeedToast
{
    /// <summary>Seconds for which a deed is shown, and of those in which it appears and fades again.</summary>
    private const float Seconds = 3.5f, FadeSeconds = .3f;

    /// <summary>Seconds after which a deed counts as read, even if something then covers it.</summary>
    private const float ReadSeconds = 2.5f;

    /// <summary>Deeds to announce. The first one stays here while it is shown, since it may have to be shown again.</summary>
    private readonly Queue<News.DeedEarned> waiting = [];
    private readonly Image plate;
    private readonly FadeGroup group;
    private readonly DifficultyEmblem emblem;
    private readonly Label title, rule, note;

    /// <summary>Real time at which the first deed appeared; null while none is shown.</summary>
    private double? shownAt;

    public DeedToast(Box hud)
    {
        plate = hud.Plate("DeedToast", PlateKind.Panel, Anchor.Top, Anchor.Top, new(0, -152), new(660, 132), 1.25f);
        plate.Frame(UiFactory.Edges.None);
        group = plate.Add<FadeGroup>();
        emblem = new SceneObject("Emblem", plate.Transform).Add<DifficultyEmblem>();
        emblem.Box.Place(Anchor.Left, Anchor.Middle, new(64, 0), new(70));
        title = Line("Title", TextRole.Heading, y: 34, smallest: 20, size: 30, colour: null);
        rule = Line("Rule", TextRole.Body, 0, 15, 22, null);
        note = Line("Note", TextRole.Body, -34, 15, 22, UiFactory.MutedInk);
        plate.Owner.SetActive(false);

        Label Line(string name, TextRole role, float y, float smallest, float size, Colour? colour) =>
            plate.Box.Label(name, "", role, size, Anchor.Left, new(118, y), 510, colour, TextAlignment.Left).BestFit(smallest);
    }

    public void Add(News.DeedEarned deed) => waiting.Enqueue(deed);

    /// <summary>Called in every frame.</summary>
    /// <param name="standsLower">Whether another message takes its place, so that it has to stand lower.</param>
    /// <param name="isCovered">Whether something lies over it. A deed that is covered before it has been read is shown again later.</param>
    /// <param name="holdsBack">Whether the next deed has to wait.</param>
    public void Refresh(bool standsLower, bool isCovered = false, bool holdsBack = false)
    {
        var elapsed = (float)(Clock.RealNow - shownAt ?? 0);
        if (shownAt is not null && (isCovered || elapsed >= Seconds))
        {
            if (elapsed >= ReadSeconds) waiting.Dequeue();
            shownAt = null;
        }
        if (shownAt is null && !holdsBack && waiting.TryPeek(out var next))
        {
            (shownAt, elapsed) = (Clock.RealNow, 0);
            Show(next);
            plate.Box.Position = new(0, standsLower ? -420 : -162);
        }
        var shown = shownAt is not null;
        if (plate.Owner.ActiveSelf != shown) plate.Owner.SetActive(shown);
        if (shown) group.Alpha = Math.Clamp(MathF.Min(elapsed, Seconds - elapsed) / FadeSeconds, 0, 1);
    }

    private void Show(News.DeedEarned earned)
    {
        var metal = RunDifficulty.MetalName(earned.Level);
        LocalizedText.Set(title, "DEED: " + earned.Deed.Name);
        LocalizedText.Set(rule, earned.Deed.Rule);
        LocalizedText.SetLiteral(note, $"{UiLocalization.Text(metal)}  ·  {UiLocalization.Text($"+{earned.Valor} valor · spend it in the aul")}");
        emblem.SetTier(earned.Level, RunDifficulty.Metal(earned.Level));
        JuiceKit.PlayChest();
        Log.Info($"[Roguelike] deed toast: {earned.Deed.Id} {metal} +{earned.Valor}");
    }
}
