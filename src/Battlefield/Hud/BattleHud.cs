using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>The interface over a battle, laid out for any screen.</summary>
public sealed partial class BattleHud
{
    /// <summary>Tint of the plates. Bright stone would draw the eye away from the battle, and glare at night.</summary>
    internal static readonly Colour PlateTint = new(.8f, .79f, .77f);

    /// <summary>Tint of the ground behind prices, which must be readable in every state.</summary>
    internal static readonly Colour PriceTint = new(.84f, .81f, .74f);

    /// <summary>Distance that everything keeps from the screen's edges.</summary>
    public const float Margin = 28;

    private readonly CanvasRoot canvas;
    private readonly Box root, dock, abilities;
    private readonly VerticalGradient dockBackground;
    private readonly Image handle, chevron, formerHandle;
    private readonly Image help, unread;
    private readonly FadeGroup rootFade, marksFade;
    private readonly AnnouncementBanner notice;
    private Box? onlookerNotice;
    private Routine? forgetting;

    public BattleHud()
    {
        canvas = new SceneObject("Battle interface").Add<CanvasRoot>();
        root = canvas.Box.Group("Hud");
        rootFade = root.Add<FadeGroup>();
        Running = new(root);
        dockBackground = root.Group("CommandDock").Owner.Add<VerticalGradient>();
        (dockBackground.BottomColour, dockBackground.TopColour, dockBackground.TakesPointers) =
            (new(.085f, .065f, .045f, .94f), new(.13f, .105f, .08f, 0), true);
        dockBackground.LetsSwipesThrough = true;
        dock = root.Group("Dock");
        handle = root.Plate("TrayToggle", PlateKind.Card);
        handle.Tappable(ToggleShop);
        handle.Box.Sign("buffIcons/Warrior's Blessing", Anchor.Middle, new(-38, 2), 64);
        chevron = handle.Box.Sign("battleIcons/chevron", Anchor.Middle, new(42, 2), 52);
        chevron.Colour = StoneBronzeUiTheme.Bronze;
        Shop = new(dock);
        Recruits = new(dock);
        formerHandle = root.Image("TrayToggleBefore", null, Colour.Clear);
        formerHandle.Tappable(ToggleShop).TakesFocus = false;
        formerHandle.Owner.SetActive(false);
        abilities = root.Group("Abilities");
        Abilities = [new(abilities, "battleIcons/artillery", "ARTILLERY"), new(abilities, "battleIcons/thicket", "THICKET")];
        Status = new(root);
        Buttons = new(root);
        help = root.Plate("Help", PlateKind.Card);
        help.Colour = handle.Colour = PlateTint;
        Help = help.Tappable();
        help.Box.Label("Text", "Help", TextRole.Emphasis, 40).Box.Fill(12);
        unread = help.Box.Sign("gem", Vector2.One, new(-8, -8), 40);
        unread.TakesPointers = true;
        // The button appears when there is something to read.
        help.Owner.SetActive(false);
        Narration = new(root);
        var crosses = Abilities.Select(static ability => ability.Cancel.Get<Box>()!);
        Solid = [Status.Box, Buttons.Row, help.Box, abilities, .. crosses, handle.Box];
        Marks = canvas.Box.Group("Marks");
        marksFade = Marks.Add<FadeGroup>();
        notice = AnnouncementBanner.Create(canvas.Box);
    }

    /// <summary>Box that holds this interface, without what other components lay over it.</summary>
    public Box Root => root;

    /// <summary>The whole page, for things that lie over everything.</summary>
    public Box Page => canvas.Box;

    public RunningBuffs Running { get; }

    public PurchaseTray Shop { get; }

    public RecruitmentBar Recruits { get; }

    public IReadOnlyList<AbilityButton> Abilities { get; }

    public VillageStatus Status { get; }

    /// <summary>The state of all villages in a match between them; null in the campaign.</summary>
    public MatchStandings? Standings { get; private set; }

    public TopButtons Buttons { get; }

    public Button Help { get; }

    public NarrationCard Narration { get; }

    public bool TrayOpen { get; set; }

    /// <summary>Units of the page for each pixel of a picture that is 1080 high.</summary>
    public float Scale { get; private set; }

    /// <summary>Box for marks at the screen's edges, over this interface and under every question.</summary>
    public Box Marks { get; }

    /// <summary>Upper edge of the dock, in pixels.</summary>
    public float DockTop => dockBackground.Box.OnScreen().High.Y;

    /// <summary>Whether a point of the screen is above the dock's cards, where the land can be seen through it.</summary>
    public bool IsAboveCards(Vector2 pixel)
    {
        var (recruitsTop, offersTop) = (TopOf(Recruits.Roles[0].Press), TopOf(Shop.Cards[0].Press));
        // Beside each other, the cards on sale are the lower ones.
        var isOverShop = CommandDockLayout.UsesSingleRow(Screen.Width, Screen.Height) && pixel.X >= Shop.Box.OnScreen().Low.X;
        return pixel.Y > offersTop && (isOverShop || pixel.Y > recruitsTop);

        static float TopOf(Button card) => card.Get<Box>()!.OnScreen().High.Y;
    }

    /// <summary>Upper right corner of the notices, in pixels. Their room must stay free, since one can come at any time.</summary>
    public Vector2 NoticeEnd => notice.Get<Box>()!.OnScreen().High;

    /// <summary>Point below the buttons in the upper right corner where there is room again, in pixels.</summary>
    public Vector2 BelowButtons => new(Buttons.Row.OnScreen().High.X, Buttons.Row.OnScreen().Low.Y);

    /// <summary>Point below the plate in the upper left corner where there is room again, beside running buffs, in pixels.</summary>
    public Vector2 BelowStatus => Running.IsEmpty ? Corner.Box.OnScreen().Low : new(Running.Box.OnScreen().High.X, Corner.Box.OnScreen().Low.Y);

    /// <summary>Boxes that no mark may cover. A component that lays something over the battle adds it here for as long as it is there.</summary>
    public List<Box> Solid { get; }

    /// <summary>Boxes that the narrator's page must keep clear of.</summary>
    public IEnumerable<Box> Regions => [.. Solid, .. Running.IsEmpty ? [] : (Box[])[Running.Box], dockBackground.Box];

    /// <summary>The plate in the upper left corner, and its size.</summary>
    private (Box Box, Vector2 Size) Corner => Standings is { } all ? (all.Box, all.Size) : (Status.Box, VillageStatus.Size);

    /// <summary>Whether the interface is disabled, because something else waits for an answer.</summary>
    public bool IsDisabled
    {
        set => rootFade.Interactable = marksFade.Interactable = !value;
    }

    /// <summary>Whether the player is choosing a place for an ability.</summary>
    public bool IsAiming { get; set; }

    /// <summary>Shows the state of several villages in place of the raids on one, and hides what only a campaign has.</summary>
    public MatchStandings Compare(int villages)
    {
        Status.Box.Owner.SetActive(false);
        Buttons.Upgrades.Owner.SetActive(false);
        Standings = new(root, villages);
        Solid.Add(Standings.Box);
        return Standings;
    }

    /// <summary>Hides everything that needs a village from a player who has none any more, and shows a text instead.</summary>
    public void ShowOnlooker(string english)
    {
        onlookerNotice = root.Plate("Onlooker", PlateKind.Panel).Box;
        onlookerNotice.Label("Text", english, TextRole.Emphasis, 34).OneLine(20).Box.Fill(new(32, 8), new(32, 8));
        foreach (var part in (Box[])[dockBackground.Box, dock, abilities, handle.Box]) part.Owner.SetActive(false);
        Lay(Screen.Width, Screen.Height);
    }

    /// <summary>Shows the help button. It is marked while there is something new to read, in another colour if that is urgent.</summary>
    public void ShowHelp(bool isAvailable, bool hasNews, bool isUrgent)
    {
        help.Owner.SetActive(isAvailable);
        unread.Owner.SetActive(hasNews);
        unread.Colour = isUrgent ? new(1, .4f, .18f) : new(1, .78f, .2f);
    }

    /// <summary>
    /// Parts of the picture, in pixels, that the narrator may speak of, the most important first. His page keeps clear of as many as it
    /// can.
    /// </summary>
    public IReadOnlyList<(Vector2 Low, Vector2 High)> NarrationSubjects { get; set; } = [];

    /// <summary>Whether the first of <see cref="NarrationSubjects"/> must be seen, even if the page then has to be scrolled.</summary>
    public bool MustShowFirst { get; set; }

    /// <summary>
    /// Returns the area where the narrator's page covers nothing else and, if possible, fits as a whole; empty if there is no room.
    /// </summary>
    public ReadingArea.Area FindNarrationArea()
    {
        // A player who aims must see the middle.
        if (IsAiming) return default;
        var gap = 24 * Scale;
        var (low, size) = (root.OnScreen().Low, root.Size);
        var pixelsPerUnit = (root.OnScreen().High.X - low.X) / size.X;
        ReadingArea.Area frame = new(gap, gap, size.X - 2 * gap, size.Y - 2 * gap);
        // A notice can come at any time.
        List<ReadingArea.Area> taken =
            [AreaOf(notice.Get<Box>()!.OnScreen()), .. Regions.Where(static part => part.Owner.Active).Select(part => AreaOf(part.OnScreen()))];
        var room = FindRoom();
        // In a wide window the page has room beside the notices. Otherwise one may cover it for a moment if more can be read then.
        var isWide = CommandDockLayout.UsesSingleRow(Screen.Width, Screen.Height);
        if (room.Width > 0 && (isWide || Narration.ShareSeen(room, Scale) == 1)) return room;
        taken.RemoveAt(0);
        // With the shop open, only the page's title could be read beside the towers, so then it may cover them.
        var largerRoom = room.Width > 0 ? FindRoom() : Beside([]);
        if (Narration.ShareSeen(largerRoom, Scale) > Narration.ShareSeen(room, Scale)) return largerRoom;
        if (room.Width > 0) return room;
        // In a nearly square window the page covers running buffs. Otherwise the help button would seem dead while there are any.
        taken.Remove(AreaOf(Running.Box.OnScreen()));
        return FindRoom();

        ReadingArea.Area FindRoom()
        {
            ReadingArea.Area best = default;
            for (var subjectCount = NarrationSubjects.Count; subjectCount >= (MustShowFirst ? 1 : 0) && !Narration.Holds(best, Scale); subjectCount--)
                best = Beside(NarrationSubjects.Take(subjectCount));
            // If a ring around a subject leaves too little room, the page only keeps clear of the walls within.
            if (MustShowFirst && !Narration.Holds(best, Scale)) best = Beside(NarrationSubjects.Take(1).Select(WallsOf));
            return best.Width > 0 ? best : Beside([]);
        }

        static (Vector2 Low, Vector2 High) WallsOf((Vector2 Low, Vector2 High) ring) =>
            (Vector2.Lerp(ring.Low, ring.High, .25f), new(float.Lerp(ring.Low.X, ring.High.X, .75f), ring.High.Y));

        ReadingArea.Area Beside(IEnumerable<(Vector2, Vector2)> subjects) => ReadingArea.Find(
            frame, [.. taken, .. subjects.Select(AreaOf)], gap, NarrationCard.MinSize * Scale, NarrationCard.MaxSize * Scale);

        ReadingArea.Area AreaOf((Vector2 Low, Vector2 High) part)
        {
            var (from, to) = ((part.Low - low) / pixelsPerUnit, (part.High - low) / pixelsPerUnit);
            return new(from.X, from.Y, to.X - from.X, to.Y - from.Y);
        }
    }
}
