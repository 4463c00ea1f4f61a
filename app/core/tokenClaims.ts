import { base64 } from "../platform/base64";

/** What a server's token says of whoever it speaks for. Times are unix seconds. */
interface TokenClaims {
  readonly iat?: number;
  readonly exp?: number;
  /** One of the maker's own people, who may use the developer tools. */
  readonly isKevraAdmin?: boolean;
}

/** Fails when it is no JWT. */
export const readClaims = (token: string): TokenClaims =>
  JSON.parse(base64.decode(token.split(".")[1] ?? "")) as TokenClaims;
