using System.Numerics;
using Battlefield.Campaign.Story;
using Battlefield.Forces;
using Battlefield.Hud;
using Battlefield.Match;
using Battlefield.Network;
using Battlefield.Strongholds;
using Battlefield.View;
using Content.Strongholds.Marks;
using Engine.Canvas;
using Engine.Networking;

namespace Harness.Replay;

/// <summary>Reads the state of the running game, whichever of the two it is.</summary>
internal static class ReplaySurvey
{
    /// <summary>Opacity from which on something can be seen.</summary>
    private const float MinVisibleOpacity = .02f;

    /// <summary>The camera above a battle.</summary>
    public static CameraMove Rig => Find.First<CameraMove>() ?? throw new InvalidOperationException("There is no battle camera here.");

    /// <summary>The village of this machine's player.</summary>
    public static Village LocalVillage =>
        Find.First<Commander>()?.LocalVillage.OrNull() ?? throw new InvalidOperationException("The player has no village here.");

    /// <summary>Returns a place's pixels on the screen, and its distance in front of the camera.</summary>
    public static Vector3 Seen(Vector3 position, Camera? camera) => camera != null ? camera.WorldToScreen(position) : default;

    /// <summary>
    /// Returns the names from the root down to an object. Where several have the same name, the second is "Tower#2" and so on.
    /// </summary>
    public static string PathOf(Transform transform)
    {
        var parent = transform.Parent.OrNull();
        var siblings = parent is null ? transform.Owner.Scene.Roots : parent.Children;
        var sameNameNumber = 1;
        foreach (var sibling in siblings)
        {
            if (ReferenceEquals(sibling, transform)) break;
            if (sibling.Name == transform.Name) sameNameNumber++;
        }
        var ownName = sameNameNumber > 1 ? $"{transform.Name}#{sameNameNumber}" : transform.Name;
        return parent is null ? ownName : $"{PathOf(parent)}/{ownName}";
    }

    /// <summary>Returns the only active object of a kind at a path, or throws.</summary>
    public static T Single<T>(string path)
        where T : Component
    {
        var found = Find.All<T>().Where(candidate => PathOf(candidate.Transform) == path).ToArray();
        return found is [var only] ? only
            : throw new InvalidOperationException($"{found.Length} objects of kind {typeof(T).Name} are at \"{path}\".");
    }

    /// <summary>Lists all that takes pointers at a point, the topmost first.</summary>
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
        (state.Time, state.TimeScale, state.NetworkConnected) = (Clock.Now, Clock.Scale, RoguelikeNetworkManager.IsNetworkActive);
        state.Raycast = pointer is { } at ? string.Join(';', Under(at).Select(static found => PathOf(found.Transform))) : "native-input";
        if (camera != null)
        {
            state.CameraPosition = camera.Transform.Position;
            (state.WorldRenderWidth, state.WorldRenderHeight) = ((int)(Screen.Width * camera.Scale), (int)(Screen.Height * camera.Scale));
            state.WorldBottomCrop = camera.HiddenLowerShare;
        }
        FillBattle(state, camera);
        FillMatch(state);
        FillSituations(state, camera);
        foreach (var button in Find.All<Button>())
        {
            var words = button.Owner.GetAllInChildren<Label>().Select(static label => label.Text).Where(static text => text.Length > 0);
            if (IsSeen(button.Transform)) state.Buttons.Add(Bounds(button, button.IsUsable, string.Join(' ', words)));
        }
        foreach (var graphic in Find.All<Graphic>())
        {
            var isSeen = graphic.Enabled && graphic.Colour.A > MinVisibleOpacity && IsSeen(graphic.Transform);
            if (graphic is Label label) Add(label, isSeen);
            else if (isSeen) state.UiRegions.Add(Bounds(graphic, true));
        }

        void Add(Label label, bool isSeen)
        {
            if (label.Text.Length == 0) return;
            if (isSeen && !string.IsNullOrWhiteSpace(label.Text)) state.Texts.Add(label.Text);
            var (preferred, scale) = (label.PreferredSize, ScaleOf(label));
            var layout = label.LayoutResult;
            state.TextMetrics.Add(new()
            {
                Name = PathOf(label.Transform), Text = label.Text, Font = label.Style.Font.Name, Size = layout.FontSize,
                Pixels = scale * layout.FontSize, Overflow = layout.Overflows, Area = scale * label.Box.Size, Preferred = scale * preferred,
                Bounds = Bounds(label, true), Ink = Between(label, label.LettersOnScreen(), true), Visible = isSeen,
            });
        }
    }

    /// <summary>Returns the pixels that a unit of a text's page takes.</summary>
    private static float ScaleOf(Label label) => new Vector2(label.Box.ToScreen.M21, label.Box.ToScreen.M22).Length();

    private static void FillBattle(ReplaySnapshot state, Camera? camera)
    {
        (state.Warriors, state.Enemies) = (Find.All<WarriorAI>().Length, Find.All<Enemy>().Length);
        if (Find.First<CameraMove>() is { } rig) state.CameraRigPosition = rig.Transform.Position;
        if (Find.First<Commander>() is { } controller)
        {
            state.Selected = controller.SelectedEntity.OrNull()?.Name ?? "";
            if (controller.LocalVillage.OrNull() is { } village)
            {
                (state.LocalVillage, state.LocalVillageHealth) = (PathOf(village.Transform), village.Get<HealthComponent>()!.CurrentHealth);
                state.LocalTeam = $"{village.TeamId}";
            }
        }
        foreach (var mark in Find.All<PromotionMark>())
            state.Promotions.Add(new() { Name = PathOf(mark.Transform), Level = mark.Level, Enabled = mark.IsVisible });
        foreach (var ring in Find.All<RangeRing>())
        {
            var (screenPoint, size) = (Seen(ring.Transform.Position, camera), ring.Get<LineRenderer>()!.Bounds.Size);
            state.Lines.Add(new()
            {
                Name = PathOf(ring.Transform), X = screenPoint.X, Y = screenPoint.Y, Enabled = screenPoint.Z > 0, Position = ring.Transform.Position,
                Width = size.X,
            });
        }
        foreach (var tower in Find.All<Tower>())
        {
            var screenPoint = Seen(tower.Transform.Position, camera);
            state.Towers.Add(new()
            {
                Name = PathOf(tower.Transform), X = screenPoint.X, Y = screenPoint.Y, Enabled = screenPoint.Z > 0,
                Position = tower.Transform.Position,
                Level = tower.Level.CurrentLevel, Health = tower.Health, Archers = tower.Inside.Archers,
            });
        }
    }

    private static void FillMatch(ReplaySnapshot state)
    {
        state.NetworkSession = MatchLobby.Standing switch
        {
            JoinState.Asking => "Connecting",
            // Whoever has played a match to its end stays in it until he leaves the arena.
            JoinState.Playing when Find.First<ArenaMatch>() is { HasEnded: true } => "Terminal",
            JoinState.Playing => "AuthenticatedJoined",
            JoinState.Lost => "Paused",
            _ => "Idle",
        };
        state.FourSlot = PvPFourSlotGameplayProbe.Read();
        state.NetworkConnected |= MatchLobby.Standing == JoinState.Playing;
        if (MatchRole.Current is { } role) state.NetworkAddress = $"{role.Address ?? "127.0.0.1"}:{role.Port}";
        state.LocalPlayerNetId = Find.All<SeatWire>().FirstOrDefault(static seat => seat.Identity.IsMine).OrNull()?.Identity.NetId ?? 0;
    }

    private static void FillSituations(ReplaySnapshot state, Camera? camera)
    {
        (state.ModifierRegions, state.ModifierEnemies) = (ModifierRegionGameplayProbe.Regions(), ModifierRegionGameplayProbe.Enemies());
        (state.ModifierWarriors, state.Campaign) = (ModifierRegionGameplayProbe.Warriors(), CampaignGameplayProbe.Observe());
        (state.DayNight, state.LocalLighting) = (NightPressureGameplayProbe.Read(), LocalLightingProbe.Read(camera));
        (state.Villages, state.Units) = (VillagePresentationProbe.Villages(camera), VillagePresentationProbe.Units(camera));
        if (Find.First<CampaignNarrativePresenter>() is { } narrator) FillStory(state, narrator);
        if (camera != null) (state.Camps, state.Loot) = (MapRewardGameplayProbe.Camps(camera), MapRewardGameplayProbe.Loot(camera));
        var numbers = Find.First<GarrisonQuantityView>();
        foreach (var garrison in Find.All<Garrison>())
        {
            var (health, ring) = (garrison.Get<HealthComponent>()!, garrison.Owner.GetInChildren<FoundationRing>());
            var (name, isSelected) = (PathOf(garrison.Transform), garrison.Get<EntitySelectionTarget>().OrNull()?.IsSelected ?? false);
            state.Garrisons.Add(new()
            {
                Name = name, Selected = isSelected,
                QuantitiesVisible = numbers.OrNull() is { } view && view.Area != default && view.Commander.SelectedGarrison == garrison,
                Required = new(garrison.Room.Builders, garrison.Room.Archers, garrison.Room.Swordsmen),
                Accepted = new(garrison.Inside.Builders, garrison.Inside.Archers, garrison.Inside.Swordsmen),
            });
            state.StrongholdHealthBars.Add(new()
            {
                Name = name, Current = health.CurrentHealth, Maximum = health.MaxHealth, Visible = ring != null && ring.Health is not null,
                Selected = isSelected,
            });
            if (ring != null)
                state.FoundationRings.Add(new()
                {
                    Name = name, Garrison = ring.Garrison is not null, Health = ring.Health is not null,
                    Progress = ring.Garrison is [var builders, var archers, var swordsmen, ..] ? new(builders.W, archers.W, swordsmen.W) : default,
                    HealthFraction = ring.Health ?? 0,
                });
        }
    }

    private static void FillStory(ReplaySnapshot state, CampaignNarrativePresenter narrator)
    {
        state.NarrativeCue = narrator.CurrentCueId;
        if (Find.First<BattleInterface>()?.Hud is not { } hud) return;
        state.NarrativeHudRegions.AddRange(hud.Regions.Where(static part => part.Owner.Active).Select(static part => Bounds(part, true)));
        if (!hud.Narration.Box.Owner.Active) return;
        var page = hud.Narration.Box;
        var story = page.Owner.GetInChildren<ScrollView>()!;
        var text = story.Owner.GetInChildren<Label>()!;
        (state.NarrativeCard, state.NarrativeExpanded, state.NarrativeAlpha) = (Bounds(page, true), true, OpacityOf(page.Transform));
        (state.NarrativeScroll, state.NarrativeTextOverflow) = (story.Position, text.LayoutResult.Overflows);
        state.NarrativeFontPixels = ScaleOf(text) * text.LayoutResult.FontSize;
    }

    private static ReplayItem Bounds(Component component, bool isEnabled, string text = "") =>
        Between(component, component.Get<Box>()!.OnScreen(), isEnabled, text);

    private static ReplayItem Between(Component component, (Vector2 Low, Vector2 High) corners, bool isEnabled, string text = "")
    {
        var (middle, size) = ((corners.Low + corners.High) / 2, corners.High - corners.Low);
        return new()
        {
            Name = PathOf(component.Transform), Text = text, X = middle.X, Y = middle.Y, Width = size.X, Height = size.Y, Enabled = isEnabled,
        };
    }

    /// <summary>Whether an object can be seen: no group above it has faded out.</summary>
    private static bool IsSeen(Transform transform) => OpacityOf(transform) > MinVisibleOpacity;

    private static float OpacityOf(Transform transform)
    {
        var alpha = 1f;
        for (var ancestor = transform; ancestor != null; ancestor = ancestor.Parent)
            if (ancestor.Owner.Get<FadeGroup>() is { } group) alpha *= group.Alpha;
        return alpha;
    }
}
