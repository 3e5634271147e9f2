/** The service has no voice: a post sounds as a quiet tune of its own, with a note for each letter of its title. */

const SAMPLES_A_SECOND = 8000
const SAMPLES_A_NOTE = SAMPLES_A_SECOND / 2
const LOUDNESS = 5000
/** A scale of five notes, in which any order sounds well. */
const NOTES_HZ = [262, 294, 330, 392, 440]

/** A WAV file: one channel, 16 bits. */
export function tuneOf(title: string, seconds: number): Buffer {
  const samples = Buffer.alloc(seconds * SAMPLES_A_SECOND * 2)
  for (let index = 0; index < samples.length / 2; index += 1) {
    const letter = title.charCodeAt(Math.floor(index / SAMPLES_A_NOTE) % title.length)
    const inNote = index % SAMPLES_A_NOTE
    const wave = Math.sin((2 * Math.PI * NOTES_HZ[letter % NOTES_HZ.length]! * inNote) / SAMPLES_A_SECOND)
    samples.writeInt16LE(Math.round(wave * LOUDNESS * (1 - inNote / SAMPLES_A_NOTE) ** 2), index * 2)
  }

  const head = Buffer.from('RIFF....WAVEfmt ....................data....')
  head.writeUInt32LE(head.length - 8 + samples.length, 4)
  head.writeUInt32LE(16, 16) // length of the format block
  head.writeUInt16LE(1, 20) // not compressed
  head.writeUInt16LE(1, 22) // channels
  head.writeUInt32LE(SAMPLES_A_SECOND, 24)
  head.writeUInt32LE(SAMPLES_A_SECOND * 2, 28) // bytes a second
  head.writeUInt16LE(2, 32) // bytes a sample
  head.writeUInt16LE(16, 34) // bits a sample
  head.writeUInt32LE(samples.length, 40)
  return Buffer.concat([head, samples])
}
