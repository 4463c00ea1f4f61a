import { getId } from "../globalId";
import type { AppCommand } from "./AppCommandRouter";

/** Anybody can write a link, so links reach only areas whose commands open screens. */
const OPENED_BY_LINKS = ["lists", "schedule"];

const ID = /^[0-9a-f]{32}$/;
const ACTION = /^[A-Za-z]+$/;

/** From a database id or a global id; nothing from any other text. */
const readId = (value: unknown): string | null => {
  if (typeof value !== "string") return null;
  const id = ID.test(value) ? value : getId(value);
  return id && ID.test(id) ? id : null;
};

const readIds = (values: Readonly<Record<string, unknown>>): Readonly<Record<string, string>> =>
  Object.fromEntries(
    Object.entries(values).flatMap(([key, value]) => {
      const id = key.endsWith("Id") ? readId(value) : null;
      return id ? [[key, id]] : [];
    }),
  );

const parse = (link: string): URL | null => {
  try {
    return new URL(link, "kevra:///");
  } catch {
    return null;
  }
};

/** "kevra://lists?…" names its area where web addresses have their host. */
const toSegments = ({ protocol, host, pathname }: URL): readonly string[] =>
  `${protocol.startsWith("http") ? "" : host}${pathname}`.split("/").filter((segment) => segment !== "");

/**
 * What a link asks for: "/lists?listInstanceId=…" opens a list, "/lists/workOrderPost?workOrderInstanceId=…" names an
 * action too. A notification brings the values beside its link. Null for a link that may not be followed.
 */
export const decodeCommand = (
  link: string,
  params: Readonly<Record<string, unknown>> = {},
): AppCommand | null => {
  const url = parse(link);
  if (!url) return null;
  const [namespace = "", action, ...more] = toSegments(url);
  if (!OPENED_BY_LINKS.includes(namespace) || more.length > 0) return null;
  if (action !== undefined && !ACTION.test(action)) return null;
  const data = readIds({ ...params, ...Object.fromEntries(url.searchParams) });
  return action === undefined ? { namespace, data } : { namespace, action, data };
};
