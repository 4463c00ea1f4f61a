/** Letters of five rows with three dots each: one octal digit for a row. */
const LETTERS: Readonly<Record<string, string>> = Object.fromEntries(
  (
    "A25755 B65656 C34443 D65556 E74647 F74644 G34553 H55755 I72227 J11152 K55655 L44447 M57755 N65555 O25552 P65644 " +
    "Q25563 R65655 S34216 T72222 U55557 V55552 W55775 X55255 Y55222 Z71247 " +
    "075557 126227 271747 371717 455711 574717 674757 771111 875757 975717"
  )
    .split(" ")
    .map((entry) => [entry.charAt(0), entry.slice(1)]),
);
/** With the gap to the next letter. */
const LETTER_WIDTH = 4;
const LETTER_HEIGHT = 5;

/** One line in the middle, as large as it fits. */
export function drawText(
  text: string,
  width: number,
  height: number,
  setDot: (x: number, y: number) => void,
): void {
  const letters = Array.from(text.toUpperCase());
  const scale = Math.floor(
    Math.min(width / (letters.length * LETTER_WIDTH + 1), height / (LETTER_HEIGHT + 2)),
  );
  const left = Math.floor((width - letters.length * LETTER_WIDTH * scale) / 2);
  const top = Math.floor((height - LETTER_HEIGHT * scale) / 2);
  const isBlack = (x: number, y: number) => {
    const letter = LETTERS[letters[Math.floor(x / LETTER_WIDTH)] ?? ""] ?? "";
    return x % LETTER_WIDTH < 3 && (Number(letter.charAt(y)) & (4 >> (x % LETTER_WIDTH))) !== 0;
  };
  for (let y = 0; y < LETTER_HEIGHT * scale; y += 1)
    for (let x = 0; x < letters.length * LETTER_WIDTH * scale; x += 1)
      if (isBlack(Math.floor(x / scale), Math.floor(y / scale))) setDot(left + x, top + y);
}
