const HEADERS = ["kevra_auth_token", "authorization"];
const FIELDS = /"(?:password|deviceKey|graphQLToken)":"([^"]+)"/g;
/** Shorter secrets, such as PINs, would be found by chance inside other texts. */
const SHORTEST = 8;
/** Logs cut long texts, so the beginning of a key is looked for. */
const TELLING = 24;

/** Collects passwords, keys and tokens, to look for them where they must not be. */
export class Secrets {
  readonly #texts = new Set<string>();

  add(...texts: readonly string[]): void {
    for (const text of texts) if (text) this.#texts.add(text);
  }

  /** Adds the secrets of a request or an answer. */
  note(headers: RequestInit["headers"], body: unknown): void {
    const given = new Headers(headers);
    this.add(...HEADERS.map((name) => given.get(name) ?? ""));
    if (typeof body === "string") for (const [, text = ""] of body.matchAll(FIELDS)) this.add(text);
  }

  has(text: string): boolean {
    return this.#texts.has(text);
  }

  findIn(log: string): readonly string[] {
    return [...this.#texts].filter((text) =>
      text.length < SHORTEST
        ? new RegExp(`["\\\\ ]${text}["\\\\ ]`).test(log)
        : log.includes(text.slice(0, TELLING)),
    );
  }
}
