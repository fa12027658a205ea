using System.Diagnostics;

namespace Roguelike.World;

public static partial class OcclusionDither
{
    /// <summary>Metres from the line of sight within which things fade: at the camera, and at the hero.</summary>
    private const float Reach = 4.9f, Narrow = 2f;

    /// <summary>Metres by which the line of sight goes on behind the hero.</summary>
    private const float Past = .2f;

    /// <summary>Metres by which things may lie farther from the line and still fade.</summary>
    private const float Margin = 1;

    /// <summary>Metres by which things of one piece count as larger, since the hero is no mere point.</summary>
    private const float HeroBreadth = .3f;

    /// <summary>Share of the way to the hero on which such things hide him. One that he leans against hides nothing.</summary>
    private const float MaxWayShare = .9f;

    /// <summary>Metres to both sides of the line of sight in which the fight is seen, for each metre from the camera.</summary>
    private const float FightWidening = .5f;

    /// <summary>Metres from the camera within which things hide the fight, and metres before the hero where they only stand beside it.</summary>
    private const float FightDistance = 11, HeroRoom = 1;

    /// <summary>Thickness below which a thing counts as flat, as a share of its width.</summary>
    private const float FlatShare = .35f;

    /// <summary>
    /// Metres from the camera within which a thing covers the whole picture, and how much of it then disappears in relation to what it
    /// hides of the hero: all of it, even if it hides him only partly.
    /// </summary>
    private const float Near = 1, NearThinning = 1.5f;

    /// <summary>Number of pieces into which the line of sight is divided, each with a width of its own.</summary>
    private const int Pieces = 3;

    /// <summary>Metres a second from which the camera counts as swinging around, or the hero as set down elsewhere.</summary>
    private const float Swing = 24;

    /// <summary>Most by which the share of a thing that disappears changes in a second, or trees would pop in and out as the hero runs.</summary>
    private const float ThinningPerSecond = 4;

    /// <summary>Frames after which swaying trees are measured again.</summary>
    private const int TreeRefresh = 15;

    /// <summary>Share of a thing that disappears at most when it hides the hero.</summary>
    private const float MaxThinning = .9f;

    private static readonly PropertyId ViewTarget = "_RLViewTarget", Thinned = "_Thinned", Standing = "_Standing";

    /// <summary>Things that may still have to be restored, and the list that replaces this one in the next pass.</summary>
    private static List<Entry> faded = [], fadedNext = [];
    private static Vector3 lastEye;
    private static Vector4 lastTarget;
    private static string? lastPick;

    /// <summary>Whether something is still on the way to the share of it that should disappear.</summary>
    private static bool isThinning;

    /// <summary>Frame in which the trees were last measured.</summary>
    private static int lastRefresh = -TreeRefresh;

    /// <summary>Number of the current pass over the things.</summary>
    private static int pass;

    /// <summary>For the log: changes of materials since the start, passes since the last line, and the stopwatch's ticks that they took.</summary>
    private static int swaps, passes;
    private static long ticks;
    private static double nextLog;

    /// <summary>
    /// Called before each picture. Checks what hides the hero if he or the camera has moved, but only in every second frame unless the
    /// camera is swinging around, and always while something thins out or when it is time to measure the trees.
    /// </summary>
    private static void Watch(Camera camera)
    {
        if (Entries.Count == 0 || camera != Camera.Main) return;
        var (eye, target, pick) = (camera.Transform.Position, ShaderGlobals.Vector(ViewTarget), DeveloperSettings.DitherPick.Text);
        var refresh = Clock.Frame - lastRefresh >= TreeRefresh;
        var moved = MathF.Max(Vector3.DistanceSquared(eye, lastEye), Vector4.DistanceSquared(target, lastTarget));
        // A camera that swings into a crown would show a frame full of leaves.
        var swings = MathF.Sqrt(moved) >= Swing * Clock.RealDelta;
        if (!refresh && !isThinning && pick == lastPick && (moved < 1e-4f || Clock.Frame % 2 != 0 && !swings)) return;
        (lastEye, lastTarget, lastPick) = (eye, target, pick);
        if (refresh) lastRefresh = Clock.Frame;
        var start = Stopwatch.GetTimestamp();
        UpdateFading(new(eye, target), pick, refresh, swings ? 1 : ThinningPerSecond * Clock.RealDelta);
        if (DeveloperSettings.DitherLog.Is("on")) LogCost(Stopwatch.GetTimestamp() - start);
    }

    /// <summary>Checks all things that were fading until now, and all that are near the line of sight.</summary>
    /// <param name="pick">The value of the knob "ditherpick": "off" fades everything, "plain" nothing.</param>
    /// <param name="mostChange">Most by which the share of a thing that disappears may change.</param>
    private static void UpdateFading(in Sight sight, string? pick, bool refresh, float mostChange)
    {
        pass++;
        isThinning = false;
        fadedNext.Clear();
        if (pick is "off" or "plain") UpdateEntries(Entries, sight, pick, refresh, mostChange);
        else
        {
            UpdateEntries(faded, sight, pick, refresh, mostChange);
            UpdateEntries(Trees, sight, pick, refresh, mostChange);
            var (low, high) = (CellOf(sight.Region.Low), CellOf(sight.Region.High));
            for (var x = low.X; x <= high.X; x++)
                for (var z = low.Z; z <= high.Z; z++)
                    if (Grid.TryGetValue(Key(x, z), out var cell)) UpdateEntries(cell, sight, pick, refresh, mostChange);
        }
        (faded, fadedNext) = (fadedNext, faded);
    }

    /// <summary>Fades the things that hide the hero, and restores the others. Each thing is checked once in a pass.</summary>
    private static void UpdateEntries(List<Entry> entries, in Sight sight, string? pick, bool refresh, float mostChange)
    {
        foreach (var entry in entries)
        {
            if (entry.Seen == pass || entry.Renderer == null) continue;
            entry.Seen = pass;
            if (entry.Moves && refresh) entry.Measure();
            var fades = pick == "off" || pick != "plain" && sight.Intersects(entry.Box);
            if (entry.IsOnePiece)
            {
                // Such a thing thins out as a whole instead, and keeps the material that is cheaper to draw.
                var wanted = fades ? sight.Thinning(entry.Box, isRound: entry.Moves, entry.ShowsFight) : 0;
                if (!entry.Thin(wanted, sight.Standing(entry.Renderer.Transform.Position), mostChange)) isThinning = true;
                if (fades || entry.Thinning > 0) fadedNext.Add(entry);
                fades = false;
            }
            else if (fades) fadedNext.Add(entry);
            if (fades == entry.Faded) continue;
            entry.SwapMaterials(fades);
            swaps++;
        }
    }

    /// <summary>Logs every two seconds how long a pass takes.</summary>
    private static void LogCost(long took)
    {
        (ticks, passes) = (ticks + took, passes + 1);
        if (Clock.RealNow < nextLog) return;
        nextLog = Clock.RealNow + 2;
        Log.Info(
            $"[OcclusionDither] fading {faded.Count} of {Entries.Count} renderers, pick {lastPick ?? "on"}, "
            + $"{Stopwatch.GetElapsedTime(0, ticks).TotalMicroseconds / passes:0} us per pass over {passes} passes, "
            + $"{swaps} material swaps");
        (ticks, passes) = (0, 0);
    }

    /// <summary>The line of sight from the camera to the hero, if there is one: a cone that narrows towards him.</summary>
    private readonly struct Sight
    {
        private readonly Vector3 eye, direction;
        private readonly float length;

        public Sight(Vector3 eye, Vector4 target)
        {
            this.eye = eye;
            var toTarget = new Vector3(target.X, target.Y, target.Z) - eye;
            if (target.W > 0 && toTarget.Length() >= .001f) (length, direction) = (toTarget.Length(), Vector3.Normalize(toTarget));
            Region = new Bounds(eye, eye).With(eye + direction * (length > 0 ? length + Past : 0)).Grown(Reach + Margin);
        }

        /// <summary>Bounds of everything that can hide the hero.</summary>
        public Bounds Region { get; }

        /// <summary>
        /// Returns the share of a thing that disappears. Nothing is left of one at the camera, since its rest would cover the whole picture
        /// with dots.
        /// </summary>
        public float Thinning(in Bounds box, bool isRound, bool showsFight) =>
            MathF.Min((box.Distance(eye) < Near ? NearThinning : MaxThinning) * CoverShare(box, isRound, showsFight), 1);

        /// <summary>
        /// Returns how much of the trunk and of the crown of a tree stays although it thins out. Without its trunk, the hero would run into
        /// nothing. Once he has passed the tree, its trunk goes first and its crown after a few steps.
        /// </summary>
        public Vector2 Standing(Vector3 root)
        {
            var ahead = Vector3.Dot(Ground.Flat(root - eye - direction * length), Ground.Flat(direction).Unit());
            return new(Smooth.Step(-.2f, .2f, ahead), Smooth.Step(-1.5f, .2f, ahead));
        }

        public bool Intersects(in Bounds box)
        {
            if (!box.Overlaps(Region)) return false;
            if (length == 0) return box.Distance(eye) <= Reach + Margin;
            var pieceLength = (length + Past) / Pieces;
            for (var i = 0; i < Pieces; i++)
            {
                var pieceStart = pieceLength * i;
                var grownBox = box.Grown(float.Lerp(Reach, Narrow, Math.Min(pieceStart / length, 1)) + Margin);
                if (grownBox.Hit(eye + direction * pieceStart, direction, out var distance) && distance <= pieceLength) return true;
            }
            return false;
        }

        /// <summary>
        /// Returns how much a thing hides the hero or the fight around him, from 0 to 1. The line of sight must pass through the ball that fits
        /// into its box if it is round like a tree, or through the whole box if it is flat like a door. Stones are between the two. Near the
        /// camera the line may also pass close by, since things fill the picture there.
        /// </summary>
        private float CoverShare(in Bounds box, bool isRound, bool showsFight)
        {
            if (length == 0) return 0;
            var reach = box.Extents + new Vector3(HeroBreadth);
            var (start, line) = ((eye - box.Centre) / reach, length * direction / reach);
            var nearest = Math.Clamp(-Vector3.Dot(start, line) / line.LengthSquared(), 0, MaxWayShare);
            var passes = Vector3.Abs(start + nearest * line);
            var isFlat = MathF.Min(box.Extents.X, box.Extents.Z) < FlatShare * MathF.Max(box.Extents.X, box.Extents.Z);
            // What is seen of the fight widens with the distance, then narrows quickly before the hero. It spreads to the sides but not
            // upwards, so low things stay.
            var ahead = nearest * length;
            var left = MathF.Min(length - HeroRoom, FightDistance) - ahead;
            var breadth = showsFight ? FightWidening * Math.Clamp(3 * left, 0, ahead) : 0;
            var besideFight = passes * reach / (reach + new Vector3(breadth, 0, breadth));
            // In units of the ball. It counts as larger near the camera, and hides less and less towards its rim.
            return Math.Clamp(MathF.Max(1.29f - .35f * nearest - Away(passes), .97f - Away(besideFight)) * 8, 0, 1);

            float Away(Vector3 from) => isFlat ? MathF.Max(from.X, MathF.Max(from.Y, from.Z))
                : isRound ? from.Length() : MathF.Sqrt((from * from).Length());
        }
    }
}
