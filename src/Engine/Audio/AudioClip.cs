using System.Buffers.Binary;
using NVorbis;

namespace Engine;

/// <summary>
/// A sound in an Ogg Vorbis file, which consists of pages. Its length is read from the first and
/// the last one; nothing is decoded before it plays. A sample has one value for each channel.
/// </summary>
public sealed class AudioClip
{
    const float MaxCachedSeconds = 1.5f;
    float[]? decoded;

    /// <summary>The sample at which the last page begins.</summary>
    readonly long lastPageStart;

    AudioClip(string path, int channels, int rate, long samples, long lastPageStart)
    {
        Path = path;
        Channels = channels;
        Rate = rate;
        Samples = samples;
        Length = (float)(samples / (double)rate);
        this.lastPageStart = lastPageStart;
    }

    public string Path { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    internal int Channels { get; }
    internal int Rate { get; }
    internal long Samples { get; }

    /// <summary>Returns null, and logs it, if the file is missing or damaged.</summary>
    public static AudioClip? Load(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var (channels, rate) = ReadStart(file);
            var (samples, lastPageStart) = ReadEnd(file);
            if (channels > 0 && rate > 0 && samples > 0) return new AudioClip(path, channels, rate, samples, lastPageStart);
            Log.Write("Not a sound in Ogg Vorbis: " + path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Sound can't be read: {path} ({e.Message})");
        }
        return null;
    }

    /// <summary>Reads the number of channels and the samples per second from the first page; 0 if it isn't Vorbis.</summary>
    static (int Channels, int Rate) ReadStart(FileStream file)
    {
        // The header of the page says the length of a table, which follows. Behind the table is the first packet:
        // "\x01vorbis", four bytes for the version, one for the channels, four for the rate.
        const int tableLengthOffset = 26, headerLength = 27;
        const int channelsOffset = 11, rateOffset = 12, packetLength = 16;
        Span<byte> page = stackalloc byte[64];
        var read = file.ReadAtLeast(page, page.Length, throwOnEndOfStream: false);
        var tableLength = page[tableLengthOffset];
        var packetStart = headerLength + tableLength;
        if (packetStart + packetLength > read) return default;
        var packet = page[packetStart..];
        var isVorbis = page.StartsWith("OggS"u8) && packet.StartsWith("\x01vorbis"u8);
        return isVorbis ? (packet[channelsOffset], BinaryPrimitives.ReadInt32LittleEndian(packet[rateOffset..])) : default;
    }

    /// <summary>Reads at the end of the file how many samples the sound has, and with which the last page begins.</summary>
    static (long Samples, long LastPageStart) ReadEnd(FileStream file)
    {
        const int maxPageBytes = 65_307;
        var tail = new byte[Math.Min(file.Length, 3 * maxPageBytes)];
        file.Seek(-tail.Length, SeekOrigin.End);
        file.ReadExactly(tail);
        var pageEnds = ReadPageEnds(tail).Take(2).ToArray();
        var samples = pageEnds.ElementAtOrDefault(0);
        var lastPageStart = pageEnds.ElementAtOrDefault(1);       // the last page begins where the one before ends
        return (samples, lastPageStart);
    }

    /// <summary>Returns at which sample each page ends, the last page first. Leaves out pages that don't say it.</summary>
    static IEnumerable<long> ReadPageEnds(byte[] tail)
    {
        const int endSampleOffset = 6;      // in the header of a page
        var unreadLength = tail.Length;     // the pages behind this part were read
        while (true)
        {
            var header = tail.AsSpan(0, unreadLength).LastIndexOf("OggS"u8);
            if (header < 0) yield break;
            unreadLength = header;
            var isCutOff = header + endSampleOffset + sizeof(long) > tail.Length;
            if (isCutOff) continue;
            var endSample = BinaryPrimitives.ReadInt64LittleEndian(tail.AsSpan(header + endSampleOffset));
            if (endSample > 0) yield return endSample;
        }
    }

    /// <summary>The loudness over time; the loudest moment is 1. Decodes the whole sound: call it on another thread.</summary>
    public float[] Loudness(int perSecond)
    {
        var powers = new float[(int)(Length * perSecond) + 1];      // the sum of the squares in each moment
        long index = 0;
        try
        {
            foreach (var part in DecodeInParts(loop: false, startSample: 0))
                foreach (var value in part)
                {
                    var moment = index / Channels * perSecond / Rate;
                    powers[Math.Min(moment, powers.Length - 1)] += value * value;
                    index++;
                }
        }
        // Logged when the sound plays.
        catch (Exception e) when (e is IOException or InvalidDataException or ArgumentException or InvalidOperationException) { }
        var loudest = MathF.Sqrt(powers.Max());
        return loudest == 0 ? powers : [.. powers.Select(power => MathF.Sqrt(power) / loudest)];
    }

    /// <summary>Decodes the sound while it is read, part by part. With a loop, it never ends.</summary>
    /// <param name="from">Seconds into the sound; a loop repeats all of it.</param>
    internal IEnumerator<ArraySegment<float>> Decode(bool loop, float from = 0)
    {
        var startSample = Math.Clamp((long)(from * Rate), 0, Samples - 1);
        var parts = Length <= MaxCachedSeconds ? DecodeCached(loop, startSample) : DecodeInParts(loop, startSample);
        return parts.GetEnumerator();
    }

    /// <summary>Decodes a short sound, such as a click, once and keeps it.</summary>
    IEnumerable<ArraySegment<float>> DecodeCached(bool loop, long startSample)
    {
        if (decoded is null)
        {
            var all = new List<float>((int)Samples * Channels);
            foreach (var part in DecodeInParts(loop: false, startSample: 0)) all.AddRange(part);
            decoded = [.. all];
        }
        yield return new ArraySegment<float>(decoded)[((int)startSample * Channels)..];
        while (loop && decoded.Length > 0) yield return decoded;
    }

    /// <summary>Decodes the sound while it is read. All parts share one buffer: each is valid until the next is read.</summary>
    IEnumerable<ArraySegment<float>> DecodeInParts(bool loop, long startSample)
    {
        var buffer = new float[4096 * Channels];
        do
        {
            using var reader = new VorbisReader(Path);
            SeekTo(reader, startSample, buffer);
            // Counts the values, because the file may have more of them at its end than belong to the sound.
            var wanted = (Samples - startSample) * Channels;
            var missing = wanted;
            while (missing > 0)
            {
                var count = reader.ReadSamples(buffer, 0, (int)Math.Min(buffer.Length, missing));
                if (count <= 0) break;
                missing -= count;
                yield return new ArraySegment<float>(buffer, 0, count);
            }
            var hasReadNothing = missing == wanted;
            if (hasReadNothing) yield break;        // a loop would never end
            startSample = 0;        // the repetition begins at the start of the sound
        }
        while (loop);
    }

    /// <summary>
    /// Moves a new reader to a sample: seeks at most to the last page, and reads on from there. Within the
    /// last page NVorbis can't always seek, because it may hold more samples than belong to the sound.
    /// </summary>
    /// <param name="buffer">Takes the values that are read only to skip them.</param>
    void SeekTo(VorbisReader reader, long sample, float[] buffer)
    {
        var lastSeekable = Math.Max(0, lastPageStart - 1);      // the sample before the last page
        var seekable = Math.Min(sample, lastSeekable);
        if (seekable > 0) reader.SeekTo(seekable);
        var valuesToSkip = (sample - seekable) * Channels;
        while (valuesToSkip > 0)
        {
            var count = reader.ReadSamples(buffer, 0, (int)Math.Min(buffer.Length, valuesToSkip));
            if (count <= 0) break;
            valuesToSkip -= count;
        }
    }
}
