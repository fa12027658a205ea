namespace Content.Sounds.Synthesis;

/// <summary>Which of a sound's takes is being made, from 0.</summary>
public readonly record struct Take(int Number)
{
    /// <summary>Goes through the choices from take to take, so that neighbours never agree.</summary>
    public T Of<T>(params ReadOnlySpan<T> choices) => choices[Number % choices.Length];
}
