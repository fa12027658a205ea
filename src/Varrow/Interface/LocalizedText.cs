using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>Ties the label on its object to an English text and shows it in the language of the interface.</summary>
[OnlyOne]
public sealed class LocalizedText : Component
{
    private Label? label;
    private bool captured, literal;
    private UiLanguage renderedLanguage;

    /// <summary>The English text. If it is empty, the label's first text is taken.</summary>
    public string Source { get; set; } = "";

    /// <summary>Whether the label becomes as wide as its text.</summary>
    public bool SetsWidth { get; set; }

    public static void Set(Label? label, string? english)
    {
        if (label != null) SetSource(label.Owner, english);
    }

    public static void SetSource(SceneObject target, string? english)
    {
        var text = target.Add<LocalizedText>();
        text.Capture();
        english ??= "";
        if (!text.literal && text.Source == english && text.renderedLanguage == UiLocalization.Language) return;
        (text.literal, text.Source) = (false, english);
        text.Refresh();
    }

    /// <summary>Shows a name, a number or a sign that is the same in every language.</summary>
    public static void SetLiteral(Label? label, string? value)
    {
        if (label == null) return;
        var text = label.Owner.Add<LocalizedText>();
        text.Capture();
        (text.literal, text.Source) = (true, value ?? "");
        text.Refresh();
    }

    protected override void OnCreate() => Capture();

    protected override void OnEnable()
    {
        UiLocalization.Rewriting += Refresh;
        Refresh();
    }

    protected override void OnDisable() => UiLocalization.Rewriting -= Refresh;

    private void Capture()
    {
        if (captured) return;
        captured = true;
        label = Get<Label>();
        if (Source.Length == 0 && label != null) Source = label.Text;
        LocalizationFonts.Ensure(label);
    }

    private void Refresh()
    {
        renderedLanguage = UiLocalization.Language;
        if (label == null) return;
        label.Text = literal ? Source : UiLocalization.Text(Source);
        if (SetsWidth) label.Box.ExtraSize = label.Box.ExtraSize with { X = label.PreferredSize.X };
    }
}
