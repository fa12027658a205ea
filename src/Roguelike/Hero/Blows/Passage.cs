namespace Roguelike.Hero;

/// <summary>Lets a body pass others that would stop it, until this is disposed.</summary>
public sealed class Passage : IDisposable
{
    private readonly CharacterBody body;
    private readonly List<Collider> passed = [];

    /// <param name="way">Offset to where the body goes.</param>
    /// <param name="yields">Whether another body lets this one pass.</param>
    public Passage(CharacterBody body, Vector3 way, Predicate<Collider> yields)
    {
        this.body = body;
        foreach (var other in Overlap.All(body.Transform.Position + way / 2, way.Length() / 2 + 3, triggers: false))
        {
            if (other is not CharacterBody || other == body || body.Ignores(other) || !yields(other)) continue;
            body.Ignore(other);
            passed.Add(other);
        }
    }

    public int Count => passed.Count;

    public void Dispose()
    {
        foreach (var other in passed)
            if (other != null) body.Ignore(other, false);
    }
}
