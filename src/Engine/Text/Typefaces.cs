using SkiaSharp;

namespace Engine;

/// <summary>How to draw a character: its typeface, and the width that it takes at size 1.</summary>
sealed record Glyph(SKTypeface Typeface, ushort Id, float Advance)
{
    /// <summary>True for a character that can't be seen and takes no room.</summary>
    public bool IsEmpty => Id == 0 && Advance == 0;
}

/// <summary>
/// Finds the glyph of a character: in the Latin typeface, then the Chinese
/// one, then the fallback, then the system's typefaces; else an empty box.
/// </summary>
sealed class Typefaces
{
    static readonly Dictionary<string, SKTypeface> loaded = [];

    static readonly Typefaces
        sans = new("IBMPlexSans-Regular", "NotoSansSC-Regular"),
        sansBold = new("IBMPlexSans-SemiBold", "NotoSansSC-Bold"),
        mono = new("IBMPlexMono-Regular", "NotoSansSC-Regular"),
        monoBold = new("IBMPlexMono-SemiBold", "NotoSansSC-Bold"),
        serif = new("NotoSerifSC-SemiBold", "NotoSerifSC-SemiBold", fallback: sansBold),
        // The punctuation of this handwriting is centred, which isn't usual on the mainland.
        handwriting = new("Caveat-SemiBold", "LongCang-Regular", fallback: sans, punctuationSource: sans);

    // The same with the forms of Taiwan. These typefaces have no simplified characters.
    static readonly Typefaces
        taiwanSans = new("IBMPlexSans-Regular", "NotoSansTC-Regular", fallback: sans),
        taiwanSansBold = new("IBMPlexSans-SemiBold", "NotoSansTC-Bold", fallback: sansBold),
        taiwanMono = new("IBMPlexMono-Regular", "NotoSansTC-Regular", fallback: mono),
        taiwanMonoBold = new("IBMPlexMono-SemiBold", "NotoSansTC-Bold", fallback: monoBold),
        taiwanSerif = new("NotoSerifTC-SemiBold", "NotoSerifTC-SemiBold", fallback: serif),
        taiwanHandwriting = new("Caveat-SemiBold", "Iansui-Regular", fallback: handwriting);

    public static bool Traditional { get; set; }

    public static Typefaces For(string font, bool bold)
    {
        var (mainland, taiwan) = font switch
        {
            "serif" => (serif, taiwanSerif),
            "hand" => (handwriting, taiwanHandwriting),
            "mono" => bold ? (monoBold, taiwanMonoBold) : (mono, taiwanMono),
            _ => bold ? (sansBold, taiwanSansBold) : (sans, taiwanSans),
        };
        return Traditional ? taiwan : mainland;
    }

    readonly Lazy<SKTypeface> latin, chinese;
    readonly Typefaces? fallback, punctuationSource;
    readonly Dictionary<int, Glyph> glyphs = [], chineseGlyphs = [];

    /// <param name="fallback">Where to take characters from that neither typeface has.</param>
    /// <param name="punctuationSource">Where to take Chinese punctuation from, even if the typeface has its own.</param>
    Typefaces(string latinFile, string chineseFile, Typefaces? fallback = null, Typefaces? punctuationSource = null)
    {
        this.punctuationSource = punctuationSource;
        latin = new(() => Load(latinFile));
        chinese = new(() => Load(chineseFile));
        this.fallback = fallback;
    }

    public Glyph EmptyGlyph => this['\0'];

    /// <param name="preferChinese">For quotes, dashes and dots, which both typefaces have in different widths.</param>
    public Glyph this[int character, bool preferChinese = false]
    {
        get
        {
            var known = preferChinese ? chineseGlyphs : glyphs;
            if (!known.TryGetValue(character, out var glyph)) known[character] = glyph = Find(character, preferChinese);
            return glyph;
        }
    }

    /// <summary>Searches the Latin typeface, the Chinese one, the fallback, and the system's typefaces for a character.</summary>
    Glyph Find(int character, bool preferChinese)
    {
        if (character == '\t') return this[' '] with { Advance = 4 * this[' '].Advance };
        if (IsInvisible(character)) return new(latin.Value, Id: 0, Advance: 0);
        if (preferChinese && character == '—') character = '─';     // two in a row must join
        var isPunctuation = character is '，' or '。' or '、' or '：' or '；' or '！' or '？';
        var isQuote = preferChinese && character is ('“' or '”' or '‘' or '’');
        if (punctuationSource is not null && (isPunctuation || isQuote)) return punctuationSource[character, preferChinese];
        var latinGlyph = preferChinese ? null : GlyphIn(latin.Value, character);
        return latinGlyph
            ?? GlyphIn(chinese.Value, character)
            ?? fallback?[character, preferChinese]
            ?? GlyphIn(SKFontManager.Default.MatchCharacter(character), character)
            ?? MeasureGlyph(chinese.Value, id: 0);      // the empty box
    }

    /// <summary>True for control characters, joiners and selectors: they only change how their neighbours look.</summary>
    static bool IsInvisible(int character) =>
        character is < ' ' or 0x200B or 0x200D or 0x2060 or 0xFEFF or >= 0xFE00 and <= 0xFE0F;

    /// <summary>True if one of the game's own typefaces has the character; the system's differ on every machine.</summary>
    public bool Has(int character) =>
        GlyphIn(latin.Value, character) is not null
            || GlyphIn(chinese.Value, character) is not null
            || fallback?.Has(character) == true;

    static Glyph? GlyphIn(SKTypeface? typeface, int character)
    {
        if (typeface is null) return null;
        using var font = new SKFont(typeface);
        var id = font.GetGlyph(character);
        return id == 0 ? null : MeasureGlyph(typeface, id);
    }

    /// <summary>Measures a glyph at a large size, so that its width at size 1 is right to the thousandth.</summary>
    static Glyph MeasureGlyph(SKTypeface typeface, ushort id)
    {
        const float unit = 1000;
        using var font = CreateFont(typeface, unit);
        return new(typeface, id, MathF.Round(font.GetGlyphWidths([id])[0]) / unit);
    }

    public static SKFont CreateFont(SKTypeface typeface, float size) => new(typeface, size)
    {
        Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias,
    };

    static SKTypeface Load(string name)
    {
        if (!loaded.TryGetValue(name, out var typeface))
        {
            var file = Path.Combine(Resources.ShippedFolder("Fonts"), name + ".ttf");
            loaded[name] = typeface = SKTypeface.FromFile(file) ?? SKTypeface.Default;
        }
        return typeface;
    }
}
