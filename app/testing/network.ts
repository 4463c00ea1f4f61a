import { afterEach, beforeEach, vi } from "vitest";
import { answerOnline, type Fields } from "./answers";

interface Request {
  readonly method: string;
  readonly url: string;
  readonly path: string;
  readonly headers: Headers;
  /** The JSON of the request, or an empty object. */
  readonly body: Fields;
  readonly signal: AbortSignal | null;
}

type Answer = (request: Request) => Response | Promise<Response>;

export interface FakeNetwork {
  /** All requests since the test began. */
  readonly requests: readonly Request[];
  /** Answers all requests from now on. */
  answer: Answer;
}

const offline: Answer = async () => {
  throw new TypeError("Failed to fetch");
};

/** Replaces the network in the tests of a file. Requests get no answer until a test sets one. */
export const fakeNetwork = (): FakeNetwork => {
  const requests: Request[] = [];
  const network: FakeNetwork = { requests, answer: offline };
  beforeEach(() => {
    requests.length = 0;
    network.answer = offline;
    vi.stubGlobal("fetch", async (url: string, init: RequestInit = {}) => {
      const request = {
        method: init.method ?? "GET",
        url,
        path: new URL(url, "http://localhost").pathname,
        headers: new Headers(init.headers),
        body: (typeof init.body === "string" ? JSON.parse(init.body) : {}) as Fields,
        signal: init.signal ?? null,
      };
      requests.push(request);
      return network.answer(request);
    });
  });
  afterEach(() => void vi.unstubAllGlobals());
  return network;
};

/** Answers GraphQL requests with what the test gives: see `answer`. */
export const graphQLServer =
  (answers: Fields): Answer =>
  async ({ body }) =>
    Response.json(
      await answerOnline({ text: String(body.query), variables: body.variables as Fields }, answers),
    );
