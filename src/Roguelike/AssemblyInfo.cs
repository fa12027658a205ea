using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Roguelike.Tests")]
