using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Numerics;
using Engine.Text;

namespace Engine.Canvas;

/// <summary>
/// A line that the player writes. While the field has the keyboard, keys mean letters and nothing else. A line longer than its room
/// moves along with the cursor.
/// </summary>
[Requires(typeof(Box))]
public sealed class TextField : Component, IPointerTarget
{
    /// <summary>Seconds until a held key counts for the second time.</summary>
    private const float RepeatDelay = .45f;

    /// <summary>Seconds between all further times that a held key counts.</summary>
    private const float RepeatInterval = .035f;

    /// <summary>Seconds that the cursor is shown, and then as long hidden.</summary>
    private const float BlinkSeconds = .55f;

    /// <summary>Seconds within which the second press of a double-click follows the first.</summary>
    private const float DoubleClickSeconds = .5f;

    /// <summary>How strongly a selection is painted over, in the letters' own colour.</summary>
    private const float SelectionAlpha = .3f;

    /// <summary>Width of the cursor in units.</summary>
    private const float CursorWidth = 2;

    /// <summary>Height of the cursor as a multiple of the letters' size.</summary>
    private const float CursorHeight = 1.15f;

    private static readonly List<TextField> All = [];
    private static TextField? active;
    private static int lastFrameWithKeys = -1;

    private Box view = null!;
    private Label line = null!;
    private Image cursor = null!;
    private string text = "";
    private bool isSecret, interactable = true, isTextSelected;
    private int cursorIndex;
    private float scroll, laidWidth = -1;
    private double cursorMovedAt, nextRepeatAt, pressedAt = double.NegativeInfinity;

    /// <summary>Raised after the player has changed the text, but not when the program has.</summary>
    public event Action? Edited;

    /// <summary>Raised when the player finishes the line with Return.</summary>
    public event Action? Submitted;

    /// <summary>The field that has the keyboard.</summary>
    public static TextField? Active
    {
        get => active.OrNull();
        private set => (active, Input.Input.TakesText) = (value, value is not null);
    }

    /// <summary>Whether this frame's keys went to a field and must not do anything else.</summary>
    public static bool TookKeys => lastFrameWithKeys == Clock.Frame;

    public string Text
    {
        get => text;
        set
        {
            text = value.Length > Limit ? value[..Limit] : value;
            GoTo(cursorIndex);
        }
    }

    /// <summary>Stands in the empty field and says what belongs there.</summary>
    public Label Hint { get; private set; } = null!;

    /// <summary>Style of the letters and the hint.</summary>
    public TextStyle Style
    {
        get => line.Style;
        set
        {
            Hint.Style = value with { Alignment = TextAlignment.Left, Wraps = false, Overflow = TextOverflow.Ellipsis };
            line.Style = value with { Alignment = TextAlignment.Left, Wraps = false, Tags = false };
            Invalidate();
        }
    }

    /// <summary>Colour of the letters and the cursor.</summary>
    public Colour Ink
    {
        get => line.Colour;
        set => line.Colour = cursor.Colour = value;
    }

    /// <summary>Material of the letters, and of the hint until that gets another.</summary>
    public Material? Material
    {
        get => line.Material;
        set => line.Material = Hint.Material = value;
    }

    /// <summary>Units of the box that stay free at the sides, and above and below.</summary>
    public Vector2 Inset
    {
        set
        {
            view.Fill(value, value);
            Invalidate();
        }
    }

    /// <summary>Most letters that the field takes.</summary>
    public int Limit { get; set; } = 256;

    /// <summary>Whether dots stand for the letters.</summary>
    public bool IsSecret
    {
        get => isSecret;
        set
        {
            isSecret = value;
            Invalidate();
        }
    }

    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            if (!value) Leave();
        }
    }

    /// <summary>Whether the field can be written in and no group above it forbids that.</summary>
    private bool IsUsable => interactable && IsActiveAndEnabled && FadeGroup.Allows(this);

    /// <summary>Where the word before the cursor begins. Parts of addresses count as words.</summary>
    private int WordStart => text.AsSpan(0, Math.Max(cursorIndex - 1, 0)).LastIndexOfAny(' ', '.', '@') + 1;

    private string Shown => isSecret ? new('•', text.Length) : text;

    /// <summary>Gives the field the keyboard, with the cursor behind the last letter.</summary>
    public void Enter()
    {
        if (!IsUsable) return;
        if (Active is { } other && other != this) other.Leave();
        Active = this;
        GoTo(text.Length);
    }

    public void Leave()
    {
        if (Active != this) return;
        Active = null;
        Invalidate();
    }

    /// <summary>Passes this frame's keys to the field that has the keyboard. False when none has.</summary>
    internal static bool Advance()
    {
        if (Active is not { } field) return false;
        lastFrameWithKeys = Clock.Frame;
        field.Write();
        if (Input.Input.Down(Key.Return)) field.Submitted?.Invoke();
        else if (Input.Input.Down(Key.Tab)) field.Next().Enter();
        else if (Input.Input.Down(Key.Escape) || PressedBeside(field.Get<Box>()!)) field.Leave();
        if (Active == field) field.cursor.Enabled = field.isTextSelected || (Clock.RealNow - field.cursorMovedAt) % (2 * BlinkSeconds) < BlinkSeconds;
        return true;
    }

    void IPointerTarget.Press(in Pointer pointer)
    {
        if (NewPage.RepeatsOpener) return;
        var isDouble = Clock.RealNow - pressedAt < DoubleClickSeconds;
        pressedAt = Clock.RealNow;
        Enter();
        if (Active != this || !Matrix3x2.Invert(line.Box.ToScreen, out var back)) return;
        var at = Vector2.Transform(pointer.Position, back).X - line.Box.Low.X;
        var nearest = 0;
        for (var letter = 1; letter <= text.Length; letter++)
            if (MathF.Abs(Width(letter) - at) < MathF.Abs(Width(nearest) - at)) nearest = letter;
        if (isDouble) SelectAll();
        else GoTo(nearest);
    }

    void IPointerTarget.Drag(in Pointer pointer) { }

    void IPointerTarget.Release(in Pointer pointer, bool inside) { }

    protected override void OnCreate()
    {
        view = new SceneObject("Viewport", Transform).Add<ClipBox>().Get<Box>()!.Fill();
        (Hint, line, cursor) = (Make<Label>("Hint"), Make<Label>("Line"), Make<Image>("Cursor"));
        Hint.Box.Fill();
    }

    protected override void OnEnable() => All.Add(this);

    protected override void OnDisable()
    {
        All.Remove(this);
        Leave();
    }

    protected override void OnLateUpdate()
    {
        var width = view.Size.X;
        if (width != laidWidth) PlaceLetters(width);
    }

    /// <summary>Returns the next field that can be written in; the first one follows the last.</summary>
    private TextField Next() => All.Skip(All.IndexOf(this) + 1).Concat(All).FirstOrDefault(static field => field.IsUsable, this);

    private static bool PressedBeside(Box box)
    {
        foreach (var pointer in Input.Input.Pointers)
            if (pointer.Pressed && !box.Contains(pointer.Position)) return true;
        return false;
    }

    private T Make<T>(string name) where T : Graphic, new() => new SceneObject(name, view.Transform).Add<T>();

    private void Write()
    {
        var before = text;
        foreach (var letter in Input.Input.Typed)
        {
            if (char.IsControl(letter)) continue;
            if (isTextSelected) Delete(0, text.Length);
            if (text.Length < Limit) text = text.Insert(cursorIndex++, letter.ToString());
        }
        var copies = isTextSelected && !isSecret && (Input.Input.Down(Key.Copy) || Input.Input.Down(Key.Cut));
        if (copies) Input.Input.Copy(text);
        if (IsTyped(Key.Backspace)) Delete(Input.Input.Held(Key.LeftControl) ? WordStart : cursorIndex - 1, cursorIndex);
        else if (IsTyped(Key.Delete) || copies && Input.Input.Down(Key.Cut)) Delete(cursorIndex, cursorIndex + 1);
        else if (IsTyped(Key.Left)) GoTo(isTextSelected ? 0 : cursorIndex - 1);
        else if (IsTyped(Key.Right)) GoTo(cursorIndex + 1);
        else if (Input.Input.Down(Key.Home)) GoTo(0);
        else if (Input.Input.Down(Key.End)) GoTo(text.Length);
        else if (Input.Input.Down(Key.SelectAll)) SelectAll();
        if (text == before) return;
        GoTo(cursorIndex);
        Edited?.Invoke();
    }

    /// <summary>Whether a key counts in this frame: when it goes down, and again and again while it is held.</summary>
    private bool IsTyped(Key key)
    {
        if (Input.Input.Down(key)) nextRepeatAt = Clock.RealNow + RepeatDelay;
        else if (!Input.Input.Held(key) || Clock.RealNow < nextRepeatAt) return false;
        else nextRepeatAt = Clock.RealNow + RepeatInterval;
        return true;
    }

    /// <summary>Deletes some letters, or all if they are selected.</summary>
    private void Delete(int start, int end)
    {
        if (isTextSelected) (start, end) = (0, text.Length);
        if (start < 0 || end > text.Length) return;
        text = text.Remove(start, end - start);
        GoTo(start);
    }

    private void SelectAll()
    {
        GoTo(text.Length);
        isTextSelected = text.Length > 0;
    }

    /// <summary>Moves the cursor, which ends a selection.</summary>
    private void GoTo(int letter)
    {
        (cursorIndex, cursorMovedAt, isTextSelected) = (Math.Clamp(letter, 0, text.Length), Clock.RealNow, false);
        Invalidate();
    }

    private float Width(int letters) => line.WidthOf(Shown[..letters]);

    private void Invalidate() => laidWidth = -1;

    /// <summary>Places the letters and the cursor, which always stays in sight and covers a selection.</summary>
    private void PlaceLetters(float width)
    {
        laidWidth = width;
        line.Text = Shown;
        Hint.Enabled = text.Length == 0;
        cursor.Enabled = Active == this;
        float usable = MathF.Max(width - CursorWidth, 0), cursorX = Width(cursorIndex), textWidth = Width(text.Length);
        scroll = textWidth <= usable ? 0 : Math.Clamp(scroll, cursorX - usable, cursorX);
        line.Box.Place(new(0, .5f), new(0, .5f), new(-scroll, 0), new(MathF.Max(textWidth, usable) + 1, 2 * line.Style.Size));
        cursor.Colour = isTextSelected ? Ink.Faded(SelectionAlpha) : Ink;
        cursor.Box.Place(new(0, .5f), new(0, .5f), new((isTextSelected ? 0 : cursorX) - scroll, 0),
            new(isTextSelected ? textWidth : CursorWidth, CursorHeight * line.Style.Size));
    }
}
