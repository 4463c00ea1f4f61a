import type { Registry } from "../data/registry";
import { equalSecrets, randomId, sign } from "./secrets";

/** The application asks for a new token an hour before the end, so a token has to last for longer than that. */
const LIFETIME_SECONDS = 12 * 3600;

/**
 * The device, person or account that a token was given to. An account's token has no location: its grants list those it
 * may open.
 */
export type TokenHolder =
  | {
      readonly kind: "device";
      readonly deviceId: string;
      readonly locationId: string;
      readonly companyId: string;
    }
  | {
      readonly kind: "person";
      readonly personId: string;
      /** One of the maker's own people. */
      readonly isKevraAdmin?: boolean;
      readonly deviceId: string;
      readonly locationId: string;
      readonly companyId: string;
    }
  | { readonly kind: "account"; readonly email: string };

const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString("base64url");

/** Signed with a key that is made at the first start, so tokens end with the data that they were given for. */
export class Tokens {
  readonly keyId: string;
  readonly #key: string;

  constructor(
    registry: Registry,
    private readonly now: () => number,
  ) {
    this.#key = registry.secret("tokenKey");
    this.keyId = registry.secret("tokenKeyId", randomId);
  }

  give(holder: TokenHolder): string {
    const issued = Math.floor(this.now() / 1000);
    const content = `${encode({ alg: "HS256", typ: "JWT", kid: this.keyId })}.${encode({
      ...holder,
      iat: issued,
      exp: issued + LIFETIME_SECONDS,
    })}`;
    return `${content}.${sign(content, this.#key)}`;
  }

  /** Undefined for a token that is invalid, changed or expired. */
  read(token: string | undefined): TokenHolder | undefined {
    const [header, payload, signature, ...rest] = (token ?? "").split(".");
    if (!header || !payload || !signature || rest.length > 0) return undefined;
    if (!equalSecrets(signature, sign(`${header}.${payload}`, this.#key))) return undefined;
    const {
      exp,
      iat: _,
      ...holder
    } = JSON.parse(Buffer.from(payload, "base64url").toString("utf8")) as TokenHolder & {
      readonly exp: number;
      readonly iat: number;
    };
    return exp > this.now() / 1000 ? holder : undefined;
  }
}
