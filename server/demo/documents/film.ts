import mp4 from "./washingHands.mp4?inline";

// Drawn by `scripts/makeFilm.mjs`.

const film = Buffer.from(mp4.slice(mp4.indexOf(",") + 1), "base64");

/** Names the kind of film in its first bytes. Phones of one maker call the same film a "mov". */
const withBrand = (brand: string): Buffer => {
  const named = Buffer.from(film);
  named.write(brand, 8, "latin1");
  return named;
};

const LARGE = 12 * 1024 * 1024;

/** The same film made large by empty room, which players skip: for devices that wait for a download. */
const withRoom = (): Buffer => {
  const room = Buffer.alloc(LARGE - film.length);
  room.writeUInt32BE(room.length, 0);
  room.write("free", 4, "latin1");
  return Buffer.concat([film, room]);
};

export const filmSize = { width: 640, height: 360 };

export const films = { mp4: () => film, mov: () => withBrand("qt  "), large: withRoom };
