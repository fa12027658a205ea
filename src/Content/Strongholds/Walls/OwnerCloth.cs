using System.Numerics;
using Content.Shaping;

namespace Content.Strongholds.Walls;

/// <summary>Makes cloth in the owner's colour, which identifies him from afar. Undyed parts keep their own colour.</summary>
internal static class OwnerCloth
{
    // Each vertex of cloth tells the shader how freely it sways (0 to 1) and whether it is dyed (1) or keeps its colour (0).
    private static readonly Vector3 Dyed = new(1, 1, 1), Bone = new(.85f, .77f, .6f), Felt = new(.5f, .435f, .34f);

    /// <summary>Adds a flag on a pole. The wind blows to the right and a little to the back.</summary>
    /// <param name="turn">Radians that the flag is turned away from the right.</param>
    public static void Flag(this BuildingParts building, Vector3 foot, float poleHeight, float width, float height, float turn = -.35f)
    {
        const int parts = 5;
        building.Body.Block(Matrix4x4.CreateTranslation(foot), new(-.07f, 0, -.07f), new(.07f, poleHeight, .07f), Masonry.Timber * .9f, bevel: 0,
            taper: .01f);
        building.Body.Block(Matrix4x4.CreateTranslation(foot), new(-.13f, poleHeight, -.13f), new(.13f, poleHeight + .26f, .13f), Masonry.Gold, 0,
            .08f);
        var (sin, cos) = MathF.SinCos(turn);
        Vector3 along = new(cos, 0, -sin), across = new(sin, 0, cos);
        var previous = Edge(0);
        for (var part = 1; part <= parts; part++)
        {
            var next = Edge(part);
            building.Cloth.Face(previous.Low, next.Low, next.High, previous.High);
            previous = next;
        }

        (int Low, int High) Edge(int part)
        {
            var share = (float)part / parts;
            // The flag ends in two tails, where it is lighter because it has faded.
            var dip = part == parts ? height * .22f : 0;
            var at = foot + new Vector3(0, poleHeight - .1f, 0) + along * (.07f + width * share)
                + new Vector3(0, -share * share * height * .25f, 0);
            return (Add(at - new Vector3(0, height - dip, 0), .86f), Add(at - new Vector3(0, dip, 0), 1.06f));

            int Add(Vector3 place, float light) => building.Cloth.Add(new(place, -across, new(Dyed * light, 1), new(share, 1)));
        }
    }

    /// <summary>Adds a long cloth that hangs down a wall, with a pale hem and a pale sign.</summary>
    public static void WallCloth(this BuildingParts building, in TowerWalls shaft, int side, float across, float top, float width, float drop)
    {
        float half = width / 2, low = top - drop;
        Piece(shaft, across - half, across + half, low, top, protrusion: .14f, light: 1, footLight: .82f, dye: 1);
        Piece(shaft, across - half - .1f, across + half + .1f, top - .06f, top + .12f, .2f, .95f, .95f, 0);
        Piece(shaft, across - half, across + half, low + .18f, low + .42f, .17f, .95f, .95f, 0);
        // The sign is a pale diamond with a smaller dyed one inside it.
        var middle = float.Lerp(low, top, .58f);
        var size = half * .5f;
        Diamond(shaft, across, middle, size, 0);
        Diamond(shaft, across, middle, size * .5f, 1);

        void Piece(in TowerWalls wall, float left, float right, float from, float to, float protrusion, float light, float footLight, float dye)
        {
            var outward = TowerWalls.Outward(side);
            var tint = dye > 0 ? Dyed : Bone;
            int a = Add(wall.On(side, left, from, protrusion), footLight), b = Add(wall.On(side, right, from, protrusion), footLight),
                c = Add(wall.On(side, right, to, protrusion), light), d = Add(wall.On(side, left, to, protrusion), light);
            building.Cloth.Face(a, b, c, d);

            int Add(Vector3 place, float shade) => building.Cloth.Add(new(place, outward, new(tint * shade, 1), new(.02f, dye)));
        }

        void Diamond(in TowerWalls wall, float x, float y, float reach, float dye)
        {
            var protrusion = dye > 0 ? .23f : .19f;
            int a = Add(wall, x, y - reach * 1.2f), b = Add(wall, x + reach, y), c = Add(wall, x, y + reach * 1.2f),
                d = Add(wall, x - reach, y);
            building.Cloth.Face(a, b, c, d);

            int Add(in TowerWalls on, float left, float up) =>
                building.Cloth.Add(new(on.On(side, left, up, protrusion), TowerWalls.Outward(side), new(dye > 0 ? Dyed * .9f : Bone, 1),
                new(.02f, dye)));
        }
    }

    /// <summary>
    /// Adds a skirt of cloth around the top of a tower, with a pointed hem. Seen from above, it is a ring in the owner's colour.
    /// </summary>
    public static void Collar(this BuildingParts building, Vector3 crown, Vector2 half, float drop = .85f, float flare = .3f,
        int points = 4)
    {
        TowerWalls top = new(crown, half, half, 1), hem = new(crown - new Vector3(0, drop, 0), half + new Vector2(flare),
            half + new Vector2(flare), 1);
        for (var side = 0; side < TowerWalls.Sides; side++)
        {
            var normal = Vector3.Normalize(TowerWalls.Outward(side) * drop + Vector3.UnitY * flare);
            float topHalf = top.HalfWidth(side, 0), hemHalf = hem.HalfWidth(side, 0);
            for (var point = 0; point < points; point++)
            {
                float left = point * 2f / points - 1, right = (point + 1) * 2f / points - 1, middle = (left + right) / 2;
                int upLeft = Add(top.On(side, left * topHalf, 0), .8f, 0, 1), upRight = Add(top.On(side, right * topHalf, 0), .8f, 0, 1),
                    lowLeft = Add(hem.On(side, left * hemHalf, .3f * drop), .74f, .03f, 1),
                    lowRight = Add(hem.On(side, right * hemHalf, .3f * drop), .74f, .03f, 1),
                    tip = Add(hem.On(side, middle * hemHalf, -.1f * drop, .1f), 1.15f, .05f, 1),
                    crest = Add(top.On(side, middle * topHalf, up: 0, protrusion: .04f), 1.15f, 0, 1);
                // The cloth falls in folds: bright where it bulges, dark between.
                building.Cloth.Face(upLeft, crest, tip, lowLeft);
                building.Cloth.Face(crest, upRight, lowRight, tip);
            }
            int first = Add(top.On(side, -topHalf, .02f, .05f), 1, 0, 0), second = Add(top.On(side, topHalf, .02f, .05f), 1, 0, 0);
            building.Cloth.Face(first, second, Add(top.On(side, topHalf, -.16f, .1f), .85f, 0, 0),
                Add(top.On(side, -topHalf, -.16f, .1f), .85f, 0, 0));

            int Add(Vector3 place, float light, float sway, float dye) =>
                building.Cloth.Add(new(place, normal, new((dye > 0 ? Dyed : Bone) * light, 1), new(sway, dye)));
        }
    }

    /// <summary>Adds a tent roof of felt on posts, dyed all over or only along its eaves.</summary>
    public static void Tent(this BuildingParts building, Vector3 at, Vector2 half, float eaves, float height, float dyed = 1)
    {
        Vector3[] corners = [new(-half.X, eaves, -half.Y), new(half.X, eaves, -half.Y), new(half.X, eaves, half.Y),
            new(-half.X, eaves, half.Y)];
        var top = at + new Vector3(0, height, 0);
        for (var side = 0; side < corners.Length; side++)
        {
            Vector3 a = at + corners[side], b = at + corners[(side + 1) % 4], middle = (a + b) / 2 - new Vector3(0, .12f, 0);
            var outward = TowerWalls.Outward(side);
            var normal = Vector3.Normalize(outward + Vector3.UnitY * .9f);
            Vector3 upperLeft = Vector3.Lerp(a, top, dyed) - new Vector3(0, .1f, 0),
                upperRight = Vector3.Lerp(b, top, dyed) - new Vector3(0, .1f, 0), waist = (upperLeft + upperRight) / 2 - new Vector3(0, .16f, 0);
            int left = Add(a, 1, 1), right = Add(b, 1, 1), under = Add(middle, .9f, 1), upLeft = Add(upperLeft, 1.05f, 1),
                upRight = Add(upperRight, 1.05f, 1), belly = Add(waist, .94f, 1);
            building.Cloth.Face(left, under, belly, upLeft);
            building.Cloth.Face(under, right, upRight, belly);
            if (dyed < 1)
            {
                int highLeft = Add(upperLeft, .95f, 0), highMiddle = Add(waist, .86f, 0), highRight = Add(upperRight, .95f, 0),
                    peak = Add(top, 1.12f, 0);
                building.Cloth.Face(highLeft, highMiddle, peak);
                building.Cloth.Face(highMiddle, highRight, peak);
            }
            // A pale band along the hem.
            int hemLeft = Hem(a, 0), hemRight = Hem(b, 0), lowRight = Hem(b, .3f), lowLeft = Hem(a, .3f);
            building.Cloth.Face(hemLeft, hemRight, lowRight, lowLeft);
            building.Body.Block(Matrix4x4.CreateTranslation(a * new Vector3(1, 0, 1) * .96f + at * .04f
                + new Vector3(0, at.Y * .96f, 0)), new(-.08f, 0, -.08f), new(.08f, eaves + .05f, .08f), Masonry.Timber, 0);

            int Add(Vector3 place, float light, float dye) =>
                building.Cloth.Add(new(place, normal, new((dye > 0 ? Dyed : Felt) * light, 1), new(.012f, dye)));
            int Hem(Vector3 place, float drop) =>
                building.Cloth.Add(new(place - new Vector3(0, drop, 0) + outward * .04f, outward, new(Bone * .95f, 1), new(.02f, 0)));
        }
        building.Body.Block(Matrix4x4.CreateTranslation(top), new(-.1f, -.3f, -.1f), new(.1f, .4f, .1f), Masonry.Gold * .8f, 0, .05f);
    }

    /// <summary>Adds a dyed rug with pale borders, laid out flat.</summary>
    public static void Rug(this BuildingParts building, Matrix4x4 frame, Vector2 half)
    {
        Layer(half, 0, Bone * .45f, 0);
        Layer(half * new Vector2(.88f, .92f), .02f, Dyed * .8f, 1);
        Layer(half * new Vector2(.5f, .5f), .04f, Bone * .5f, 0, slant: 1);
        Layer(half * new Vector2(.28f, .28f), .06f, Dyed * .6f, 1, slant: 1);

        void Layer(Vector2 reach, float above, Vector3 tint, float dye, float slant = 0)
        {
            building.Cloth.Face(Add(-1, slant - 1), Add(slant - 1, 1), Add(1, 1 - slant), Add(1 - slant, -1));

            int Add(float x, float z) =>
                building.Cloth.Add(new(Vector3.Transform(new(x * reach.X, above, z * reach.Y), frame), Vector3.UnitY, new(tint, 1),
                new(0, dye)));
        }
    }
}
