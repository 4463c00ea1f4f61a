import { readInlined } from "./inlined";
import mp4 from "./washingHands.mp4?inline";

// Drawn by `scripts/makeFilm.mjs`.

const film = readInlined(mp4);

/** Names the kind of film in its first bytes. Phones of one maker call the same film a "mov". */
const withBrand = (brand: string): Buffer => {
  const named = Buffer.from(film);
  named.write(brand, 8, "latin1");
  return named;
};

const LARGE = 12 * 1024 * 1024;

/** The same film made large by empty room, which players skip: for devices that wait for a download. */
const withRoom = (): Buffer => {
  const file = Buffer.alloc(LARGE);
  film.copy(file);
  file.writeUInt32BE(LARGE - film.length, film.length);
  file.write("free", film.length + 4, "latin1");
  return file;
};

export const filmSize = { width: 640, height: 360 };

export const films = { mp4: () => film, mov: () => withBrand("qt  "), large: withRoom };
