import { createHash, createHmac, randomBytes, scrypt, timingSafeEqual } from "node:crypto";
import { promisify } from "node:util";

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

/** 32 lower-case hex digits, the form of all ids. */
export const randomId = (): string => randomBytes(16).toString("hex");
export const randomKey = (): string => randomBytes(32).toString("hex");

/** Without letters and digits that look alike: people type it from another screen. */
const CODE_LETTERS = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";
export const randomCode = (): string =>
  Array.from(randomBytes(12), (byte) => CODE_LETTERS[byte % CODE_LETTERS.length]).join("");

/** For keys that are random themselves; what people choose goes through `hashPassword`. */
export const digest = (secret: string): string => createHash("sha256").update(secret).digest("hex");
export const sign = (text: string, key: string): string =>
  createHmac("sha256", key).update(text).digest("base64url");

/** Takes equally long wherever the texts differ, so that the time tells nothing about a secret. */
export const equalSecrets = (a: string, b: string): boolean =>
  timingSafeEqual(Buffer.from(digest(a)), Buffer.from(digest(b)));

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString("hex")}:${(await derive(password, salt, 32)).toString("hex")}`;
}

/** Does the same work without a stored hash, so that the time does not tell whether an account exists. */
export async function checkPassword(password: string, stored: string | undefined): Promise<boolean> {
  const [salt = "", hash = ""] = (stored ?? `${"0".repeat(32)}:`).split(":");
  const derived = await derive(password, Buffer.from(salt, "hex"), 32);
  return equalSecrets(derived.toString("hex"), hash) && stored !== undefined;
}
