/*
 * Draws a portrait for each person in the content as layered SVG shapes and uploads it in two
 * sizes, 60 and 400. Both sizes come from the same drawing, and the row of the large one names the
 * small one. Ids are derived from the person's name, so nothing has to be read back to join a
 * picture to its person.
 */
import { FILE_TYPES } from "../../app/core/constants";
import { idOf } from "../../app/core/uuid";
import { type Face, faces } from "./content/faces";
import { faceIdOf, personIdOf } from "./location";
import { toSvg } from "./pictures";
import type { Upload } from "./uploads";

/** Each as two paths: behind the head, and over the forehead. */
const hairstyles = {
  short: ["", "M27 44c-2-20 10-30 23-30s25 10 23 30c-4-9-10-13-23-13s-19 4-23 13z"],
  long: [
    "M24 46c0-24 12-33 26-33s26 9 26 33v34H24z",
    "M28 44c2-16 10-22 22-22s20 6 22 22c-10-2-18-6-24-12-4 6-10 10-20 12z",
  ],
  bun: [
    "M50 3a11 11 0 1 1 0 22 11 11 0 1 1 0-22z",
    "M27 45c-2-20 9-30 23-30s25 10 23 30c-6-12-14-16-23-16s-17 4-23 16z",
  ],
  curls: [
    "M30 20a11 11 0 0 1 18-8 11 11 0 0 1 18 4 11 11 0 0 1 11 16 11 11 0 0 1 0 20H23a11 11 0 0 1 0-20 11 11 0 0 1 7-12z",
    "M28 42c2-12 10-17 22-17s20 5 22 17c-8-6-14-8-22-8s-14 2-22 8z",
  ],
} satisfies Readonly<Record<Face["hairstyle"], readonly [string, string]>>;

/**
 * Later shapes cover earlier ones, so the order matters: hair behind the head comes before the
 * head, the beard before the hair over the forehead, and the mouth last so that a beard doesn't
 * hide it. Short hair has an empty path behind, which draws nothing.
 */
const draw = ({ background, skin, hair, hairstyle, shirt, hasBeard, hasGlasses }: Face): string => {
  const [behind, over] = hairstyles[hairstyle];
  const beard = `<path d="M28 50c2 10 8 12 22 12s20-2 22-12c2 18-8 30-22 30S26 68 28 50z" fill="${hair}"/>`;
  const glasses = `<path d="M33 49a7 7 0 1 0 14 0 7 7 0 1 0-14 0zm20 0a7 7 0 1 0 14 0 7 7 0 1 0-14 0zm-6 0h6" fill="none" stroke="#1f2937" stroke-width="1.5"/>`;
  return `<rect width="100" height="100" fill="${background}"/><path d="${behind}" fill="${hair}"/>
    <path d="M14 100c0-16 14-22 36-22s36 6 36 22z" fill="${shirt}"/>
    <path d="M41 66h18v14a9 7 0 0 1-18 0z" fill="${skin}"/><ellipse cx="50" cy="48" rx="22" ry="27" fill="${skin}"/>
    ${hasBeard ? beard : ""}<path d="${over}" fill="${hair}"/>
    <circle cx="40" cy="49" r="2.5" fill="#1f2937"/><circle cx="60" cy="49" r="2.5" fill="#1f2937"/>
    ${hasGlasses ? glasses : ""}<path d="M42 61q8 8 16 0z" fill="#fff"/>`;
};

/** The pictures of the location's people, each with a small one. */
export function writeFaces(upload: Upload): void {
  for (const [person, face] of Object.entries(faces)) {
    const common = { type: FILE_TYPES.EMPLOYEE_PHOTO, fileExtension: "svg", personId: personIdOf(person) };
    const thumbId = idOf("small face", person);
    // The small picture goes first, so its row is there when the large one refers to it.
    for (const [id, size] of [
      [thumbId, 60],
      [faceIdOf(person), 400],
    ] as const) {
      const file = { id, width: size, height: size, ...common };
      // The small picture gets isThumb 1 and no thumbId; the large one gets 0 and the id of the
      // small one. Coordinates run from 0 to 100 in both, whatever the size.
      const isThumb = id === thumbId;
      upload(
        { ...file, isThumb: Number(isThumb), thumbId: isThumb ? null : thumbId },
        toSvg(size, size, draw(face), "0 0 100 100"),
      );
    }
  }
}
