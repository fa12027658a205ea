using System.Collections;
using System.Reflection;
using Content.Armies.BakedPoses;
using Content.Armies.Figures;
using Content.Bodies;
using Content.Clips;
using Content.Effects;
using Content.InterfaceArt.Lettering;
using Content.InterfaceArt.Pieces;
using Content.Land;
using Content.Motion;
using Content.Sounds;
using Engine;
using Engine.Text;

namespace Content.Tests;

/// <summary>What a later start reads from the disk is the same, down to the last field, as what the first one made.</summary>
public class KeptContentTests
{
    private static readonly Dictionary<string, Func<object>> Kinds = new()
    {
        ["a body with its gear, cloth and animations"] = static () => DiskCache.Get(static () =>
        {
            var body = BodyBuilder.Build([Roster.Thrall(0)])[0];
            return (body, AnimationBuilder.Of(AllBodyClips.All["Thrall"], body.Skeleton, overLegs: false));
        }),
        ["the poses of an army"] = static () => PoseBaker.Bake(
            [new("test", static () => FoeBodies.Thrall(0), BattleAnimations.Thrall, Triangles: 60) { CoarserTriangles = [20] }]),
        ["a sound"] = static () => ClipBuilder.Build([SoundKit.Recipes[0]]),
        ["a picture"] = static () => DiskCache.Get(RoundPieces.Gem),
        ["a texture"] = static () => DiskCache.Get(GroundMask.Paint),
        ["a font"] = static () =>
        {
            Font font = new(
                Path.Combine(AppContext.BaseDirectory, "Fonts", "OpenSans-SemiBold.ttf"), Alphabet.SemiBold with { Letters = "Vardo" });
            // A font that was read opens its typeface only for a letter that it lacks.
            Assert.True(font.Has('k'));
            return font;
        },
    };

    public static TheoryData<string> Names => [.. Kinds.Keys];

    [Theory, MemberData(nameof(Names))]
    public async Task It_is_read_as_it_was_made(string kind)
    {
        // Other tests may share a cache, in which earlier ones have kept the same.
        DiskCache.Shared = new(Path.Combine(Platform.Current.DataFolder, "kept"));
        var made = Kinds[kind]();
        var writing = DiskCache.Shared.Writing;
        await writing;
        var read = Kinds[kind]();
        Assert.Same(writing, DiskCache.Shared.Writing);
        Assert.NotSame(made, read);
        AssertSame(made, read, kind, new(ReferenceEqualityComparer.Instance));
    }

    private static void AssertSame(object? made, object? read, string place, HashSet<object> compared)
    {
        if (ReferenceEquals(made, read)) return;
        Assert.Equal(made?.GetType(), read?.GetType());
        if (made is null || !made.GetType().IsValueType && !compared.Add(made)) return;
        var type = made.GetType();
        if (made is string || type.IsPrimitive || type.IsEnum) Assert.True(made.Equals(read), $"{place}: {made} was read as {read}");
        else if (made is byte[] pixels) Assert.True(pixels.AsSpan().SequenceEqual((byte[])read!), place);
        else if (made is Array or IDictionary)
        {
            object?[] all = [.. ((IEnumerable)made).Cast<object?>()], others = [.. ((IEnumerable)read!).Cast<object?>()];
            Assert.Equal(all.Length, others.Length);
            for (var i = 0; i < all.Length; i++) AssertSame(all[i], others[i], place, compared);
        }
        else
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                // Every font reads its typeface itself.
                if (field.FieldType != typeof(Typeface))
                    AssertSame(field.GetValue(made), field.GetValue(read), $"{place}.{field.Name}", compared);
    }
}
