interface SerialisedError {
  readonly name?: string;
  readonly message: string;
  readonly stack?: string;
  readonly code?: string | number;
  /** Of an answer with an HTTP error status. */
  readonly status?: number;
  readonly method?: string;
  readonly path?: string;
  readonly cause?: SerialisedError;
}

const recordOf = (value: unknown): Readonly<Record<string, unknown>> =>
  typeof value === "object" && value !== null ? (value as Readonly<Record<string, unknown>>) : {};

const text = (value: unknown) => (typeof value === "string" ? value : undefined);
const number = (value: unknown) => (typeof value === "number" ? value : undefined);

/** Queries carry signatures and tokens: only the path is kept. */
const pathOf = (url: string | undefined): string | undefined => {
  if (url === undefined) return undefined;
  const path = url.replace(/^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i, "").split(/[?#]/, 1)[0];
  return path === "" ? "/" : path;
};

/**
 * What may be known of an error outside the device. An error of a server call carries its request, with tokens in
 * the headers and keys in the body, so this names what is taken and leaves everything else.
 */
export const serialiseError = (error: unknown): SerialisedError => {
  if (typeof error !== "object" || error === null) return { message: String(error) };
  const fields = recordOf(error);
  const request = { ...recordOf(fields.request), ...recordOf(fields.config) };
  const code = text(fields.code) ?? number(fields.code);
  const status = number(fields.status) ?? number(recordOf(fields.response).status);
  const method = text(fields.method) ?? text(request.method);
  const path = pathOf(text(fields.url) ?? text(request.url));
  return {
    ...(text(fields.name) !== undefined && { name: text(fields.name) }),
    message: text(fields.message) ?? "",
    ...(text(fields.stack) !== undefined && { stack: text(fields.stack) }),
    ...(code !== undefined && { code }),
    ...(status !== undefined && { status }),
    ...(method !== undefined && { method }),
    ...(path !== undefined && { path }),
    ...(fields.cause instanceof Error && { cause: serialiseError(fields.cause) }),
  };
};
