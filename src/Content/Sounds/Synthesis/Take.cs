namespace Content.Sounds.Synthesis;

/// <summary>Number of the take that is being made, from 0.</summary>
public readonly record struct Take(int Number)
{
    /// <summary>Returns a choice by the take's number, so that neighbouring takes differ.</summary>
    public T Of<T>(params ReadOnlySpan<T> choices) => choices[Number % choices.Length];
}
