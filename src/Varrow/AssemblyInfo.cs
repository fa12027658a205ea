using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Varrow.Tests")]
