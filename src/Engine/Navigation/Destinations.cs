using System.Numerics;

namespace Engine.Navigation;

/// <summary>The places that a crowd's walkers go to. All who go nearly to the same one share what is known of the ways there.</summary>
internal sealed class Destinations
{
    /// <summary>Number of places that are made beforehand, or a first order would cost more than later ones.</summary>
    private const int ReadyPlaces = 8;

    /// <summary>Metres that a goal may lie from the middle of a place in whose sight it is.</summary>
    private const float SharingDistance = 3;

    /// <summary>Patches that waves may run over in one step to renew ways, which takes about a third of a millisecond.</summary>
    private const int NormalBudget = 8000;

    /// <summary>Patches that waves may run over in one step for walkers who have no way yet, which takes up to a millisecond.</summary>
    private const int UrgentBudget = 24000;

    /// <summary>Steps after which ways are found anew, around the jams of the moment.</summary>
    private const int LifetimeSteps = 50;

    /// <summary>Steps without a request after which a place makes room for another.</summary>
    private const int IdleSteps = 25;

    private readonly WalkGround ground;
    private readonly List<Place> places = [];
    private int step, patchesDone;
    private bool isBusy;

    public Destinations(WalkGround ground)
    {
        this.ground = ground;
        for (var i = 0; i < ReadyPlaces; i++) places.Add(new(this));
    }

    public void BeginStep(List<Walker> walkers)
    {
        (step, patchesDone) = (step + 1, 0);
        foreach (var place in places) place.Refresh(walkers);
        isBusy = false;
    }

    /// <summary>Returns the place that a goal belongs to.</summary>
    public Place PlaceFor(Vector2 goal, int side)
    {
        Place? idle = null;
        foreach (var place in places)
        {
            if (place.Fits(goal, side)) return place;
            if (place.IsIdle) idle = place;
        }
        if (idle is null) places.Add(idle = new(this));
        idle.Settle(goal, side);
        return idle;
    }

    /// <summary>One place, with the newest wave from there and the one before, which serves until the newest arrives.</summary>
    public sealed class Place(Destinations ways)
    {
        /// <summary>Additional cost of each patch, because walkers are held up there.</summary>
        private readonly float[] jams = new float[ways.ground.Effort.Length];

        private DistanceMap newest = new(ways.ground), previous = new(ways.ground);
        private Vector2 middle = new(float.NaN);
        private int side;

        /// <summary>The land's version when the newest wave began.</summary>
        private int version;

        /// <summary>The step in which the newest wave began.</summary>
        private int begunStep;

        /// <summary>The last step in which a walker asked for the way here.</summary>
        private int askedStep = -IdleSteps - 1;

        /// <summary>Whether <see cref="previous"/> holds a wave that can stand in for the newest.</summary>
        private bool hasPrevious;

        /// <summary>Whether the newest wave hasn't reached a walker who asked in this step.</summary>
        private bool isBehind;

        public bool IsIdle => askedStep < ways.step - IdleSteps;

        public bool Fits(Vector2 goal, int side) =>
            side == this.side && Vector2.DistanceSquared(middle, goal) < SharingDistance * SharingDistance
            && ways.ground.CanWalkStraight(middle, goal);

        public void Settle(Vector2 goal, int side)
        {
            (middle, this.side, askedStep, hasPrevious) = (goal, side, ways.step, false);
            Array.Clear(jams);
            Begin();
        }

        /// <summary>Returns a wave that has passed a point, or null as long as there is none.</summary>
        public DistanceMap? From(Vector2 at)
        {
            askedStep = ways.step;
            if (newest.Covers(at)) return newest;
            var makeshift = hasPrevious && previous.Covers(at) ? previous : null;
            ways.patchesDone += newest.Spread((makeshift is null ? UrgentBudget : NormalBudget) - ways.patchesDone, at);
            if (newest.Covers(at)) return newest;
            isBehind = ways.isBusy = true;
            return makeshift;
        }

        /// <summary>Begins a new wave when the land has changed, or when the last one is old and no other is under way.</summary>
        public void Refresh(List<Walker> walkers)
        {
            var isDue = version != ways.ground.Version || !ways.isBusy && ways.step - begunStep >= LifetimeSteps;
            if (isDue && !IsIdle)
            {
                // A wave that hasn't reached every walker can't stand in for the next.
                if (!isBehind) (newest, previous, hasPrevious) = (previous, newest, true);
                NoteJams(walkers);
                Begin();
                ways.isBusy = true;
            }
            isBehind = false;
        }

        private void Begin()
        {
            (version, begunStep) = (ways.ground.Version, ways.step);
            newest.Begin(middle, jams);
        }

        /// <summary>Adds to the cost of patches where walkers are held up, above all where others come toward them.</summary>
        private void NoteJams(List<Walker> walkers)
        {
            // Share of the earlier jams' cost that stays.
            const float Memory = .5f;
            // Cost of a walker who has been held up for a second.
            const float HeldCost = .25f;
            // Cost of a walker of the same side who comes straight toward those on their way here.
            const float OncomingCost = 1;
            for (var i = 0; i < jams.Length; i++) jams[i] *= Memory;
            foreach (var walker in walkers)
            {
                if (!hasPrevious || walker.Way == Vector2.Zero || !previous.Covers(walker.At)) continue;
                var oncoming = walker.Side == side ? MathF.Max(-Vector2.Dot(previous.Way(walker.At), walker.Way), 0) : 0;
                var cost = HeldCost * walker.Held + OncomingCost * oncoming;
                if (cost > 0) AddJam(ways.ground.PatchOf(walker.At), cost);
            }
        }

        /// <summary>Adds to the cost of a patch and the eight around it.</summary>
        private void AddJam(int patch, float cost)
        {
            const float MaxCost = 8;
            var wide = ways.ground.PatchesWide;
            for (var row = patch - wide; row <= patch + wide; row += wide)
                for (var here = row - 1; here <= row + 1; here++) jams[here] = MathF.Min(jams[here] + cost, MaxCost);
        }
    }
}
