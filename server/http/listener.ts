/*
 * Turns a table of routes into a request listener for Node's HTTP server. Each request first gets
 * its cross-origin headers; a preflight is answered on the spot. Others pass through the faults
 * that are switched on for their path, then to an exact route, an open one or the fallback, whose
 * answer is written out. Handlers return an answer or throw, and what is thrown becomes an answer
 * in one place at the end.
 */
import type { IncomingMessage, RequestListener, ServerResponse } from "node:http";
import { pause } from "../../app/core/async/pause";
import { DeviceRemoved } from "../connection/access";
import type { Faults } from "../faults";
import { type Answer, type Call, type Handler, headerOf, readBody, Refusal, type Routes } from "./call";

/**
 * A browser holds back a cross-origin call that carries a header of its own which the preflight
 * answer doesn't name.
 */
const ALLOWED_HEADERS = [
  "content-type",
  "accept",
  "authorization",
  "log_tags",
  "x-amz-acl",
  "kevra_auth_token",
  "kevra_companyid",
  "kevra_company_id",
  "kevra_location_id",
  "kevra_vesk_metadata",
].join(", ");
const EXPOSED_HEADERS = "date, kevra_auth_token, kevra_auth_keyid, x-amz-meta-kevraversion";

/** A web server in front of this one says how it was called itself. It matters for the caller's own addresses only. */
const schemeOf = ({ headers }: IncomingMessage): string =>
  headerOf(headers, "x-forwarded-proto") === "https" ? "https" : "http";

/** A path that ends in "/*" leaves its last part open. */
function findRoute(
  routes: Routes,
  method: string,
  path: string,
): { handler: Handler; parameter: string } | undefined {
  // Keys join method and path, as in "GET /api/x". An exact key wins over an open pattern wherever
  // it stands in the table.
  const exact = routes[`${method} ${path}`];
  if (exact) return { handler: exact, parameter: "" };
  for (const [pattern, handler] of Object.entries(routes)) {
    const start = pattern.endsWith("/*") ? pattern.slice(0, -1) : undefined;
    if (start !== undefined && `${method} ${path}`.startsWith(start))
      return { handler, parameter: path.slice(start.length - method.length - 1) };
  }
  return undefined;
}

/** Lets pages of another origin call, such as those that a development server delivers. */
function allowOrigin(request: IncomingMessage, response: ServerResponse): void {
  const origin = headerOf(request.headers, "origin");
  if (origin === undefined) return;
  response.setHeader("Access-Control-Allow-Origin", origin);
  response.setHeader("Access-Control-Expose-Headers", EXPOSED_HEADERS);
  response.setHeader("Vary", "Origin");
}

/**
 * An answer with send writes its own content and its body is ignored. With neither, the response
 * ends empty, as a 304 must. The promise of send is handed back so that the caller can wait for it
 * and catch its failure.
 */
function respond(
  response: ServerResponse,
  { status = 200, headers = {}, body, send }: Answer,
): Promise<void> | void {
  response.statusCode = status;
  for (const [name, value] of Object.entries(headers)) response.setHeader(name, value);
  if (send) return send(response);
  if (body === undefined) return void response.end();
  // Set after the answer's own headers, so these two replace any of the same name.
  response.setHeader("Content-Type", "application/json; charset=utf-8");
  response.setHeader("Cache-Control", "no-store");
  response.end(JSON.stringify(body));
}

/**
 * Expected failures keep their own status. Anything else is logged here, and the caller learns no
 * more than that the server failed.
 */
function answerFailure(error: unknown): Answer {
  if (error instanceof Refusal) return { status: error.status, body: error.body };
  if (error instanceof URIError) return { status: 400, body: { error: "The address cannot be read" } };
  if (error instanceof DeviceRemoved) return { status: 401, body: { error: "The device was removed" } };
  console.error(error);
  return { status: 500, body: { error: "The server failed" } };
}

const GUEST_PAGE = "<html><body>Welcome to the café Wi-Fi</body></html>";
/** With a date from long ago, browsers keep it in place of what they have asked for. */
const GUEST_HEADERS = { "Content-Type": "text/html", "Last-Modified": "Tue, 01 Jan 2019 00:00:00 GMT" };

export function createListener(options: {
  readonly routes: Routes;
  readonly faults: Faults;
  readonly now: () => number;
  /** Answers every GET that no route takes. */
  readonly fallback: Handler;
}): RequestListener {
  const { routes, faults, now, fallback } = options;

  async function handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    // Devices compare their clocks with it.
    response.setHeader("Date", new Date(now()).toUTCString());
    const method = request.method ?? "GET";
    const host = headerOf(request.headers, "host") ?? "localhost";
    // The request holds just the path and query, so scheme and host are put in front. The result
    // also gives the call its origin.
    const url = new URL(request.url ?? "/", `${schemeOf(request)}://${host}`);
    // Routes and faults compare the decoded path: "/a%20b" is "/a b" to them. A broken sequence
    // such as "%E0" throws a URIError, which ends as a 400.
    const path = decodeURIComponent(url.pathname);

    const slow = faults.take("slow", path);
    if (slow) await pause(slow.milliseconds);
    const failure = faults.take("fail", path);
    if (failure) return respond(response, { status: failure.status, body: { error: "Failed on request" } });
    const rubbish = faults.take("rubbish", path);
    if (rubbish) {
      // A fault with its own text goes out without extra headers; otherwise the guest page comes
      // with its old date.
      const headers = rubbish.text === undefined ? GUEST_HEADERS : undefined;
      return respond(response, { headers, send: (out) => void out.end(rubbish.text ?? GUEST_PAGE) });
    }

    const route = findRoute(routes, method, path);
    // HEAD doesn't match a GET route, so it falls through to the fallback.
    const handler = route?.handler ?? (method === "GET" || method === "HEAD" ? fallback : undefined);
    if (!handler) throw new Refusal(404, "Not found");
    // The body is read for POST and DELETE; other methods get an empty record. Without a limitBody
    // fault the limit is undefined, and the default of readBody applies.
    const call: Call = {
      method,
      path,
      parameter: route?.parameter ?? "",
      query: url.searchParams,
      headers: request.headers,
      origin: url.origin,
      body:
        method === "POST" || method === "DELETE"
          ? await readBody(request, faults.take("limitBody", path)?.bytes)
          : {},
      request,
    };
    // This needs the body, so it comes after reading, but before the handler, which then has no
    // effect. The text is sought in the body as JSON, where quotes are escaped.
    const block = faults.take("block", path);
    if (block && JSON.stringify(call.body).includes(block.text))
      return respond(response, { status: block.status ?? 403, body: { error: "Refused on request" } });
    const answer = await handler(call);
    // The handler has already done its work here. The caller sees a broken connection and can't
    // tell whether the call was carried out.
    if (faults.take("loseAnswer", path)) return void request.socket.destroy();
    await respond(response, answer);
  }

  return (request, response) => {
    // Done before anything can fail, so that pages of another origin can read error answers too.
    allowOrigin(request, response);
    if (request.method === "OPTIONS") {
      response.setHeader("Access-Control-Allow-Methods", "GET, POST, PUT, HEAD");
      response.setHeader("Access-Control-Allow-Headers", ALLOWED_HEADERS);
      response.setHeader("Access-Control-Max-Age", "600");
      return void response.writeHead(204).end();
    }
    handle(request, response).catch((error: unknown) => {
      // Once headers are out, the status can't change. Cutting the connection shows the caller
      // that the answer is incomplete.
      if (response.headersSent) return void response.destroy();
      void respond(response, answerFailure(error));
    });
  };
}
