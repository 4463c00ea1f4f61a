import type { GraphQLResolveInfo } from "graphql";
import type { Seen } from "../../app/graphql/client/seen";
import type { PlainContext } from "../../app/graphql/execution/plainResolver";
import type { Sql } from "../../app/graphql/execution/sql";
import type { Arguments } from "../../app/graphql/schema/inputs";
import type { LocationDatabase } from "../data/locationDatabase";
import type { Row } from "../data/tables";
import type { Call } from "../http/call";
import type { Services } from "../services";

const HOME = Symbol("location");
/** Carries the id of its location, since some answers hold rows of several locations. */
export type LocatedRow = Row & { readonly [HOME]?: string };

export interface ServerContext extends PlainContext {
  readonly services: Services;
  readonly call: Call;
  readonly companyId: string;
  /** The location that the request works for. */
  readonly locationId: string;
  /** What the person has on screen of that which a mutation answers or changes. */
  readonly seen: Seen;
  /** All locations of the company. */
  readonly locationIds: readonly string[];
  query(statement: Sql, row?: LocatedRow): readonly LocatedRow[];
  database(row?: LocatedRow): LocationDatabase;
}

/** Answers one field in place of the mappings that the device has too. */
export type FieldAnswer<Args = unknown> = (
  source: LocatedRow,
  args: Args,
  context: ServerContext,
  info: GraphQLResolveInfo,
) => unknown;

type Payload = Readonly<Record<string, unknown>>;
/**
 * Carries out a mutation within one transaction, which waits for nothing. What takes longer is left to the function that
 * it gives: that runs once everything is written.
 */
export type Mutate<Input> = (
  input: Input,
  context: ServerContext,
) => Payload | readonly Payload[] | (() => Promise<object>);

type Mutations = Arguments["Mutation"];
/** By type and field of the schema. */
export type Answers = {
  readonly [Type in Exclude<keyof Arguments, "Mutation">]?: {
    readonly [Field in keyof Arguments[Type]]?: FieldAnswer<Arguments[Type][Field]>;
  };
} & { readonly Mutation?: { readonly [Name in keyof Mutations]?: Mutate<Mutations[Name]["input"]> } };

/** Unix seconds. */
export const nowIn = ({ services }: ServerContext): number => Math.floor(services.now() / 1000);

export const rowOf = (locationId: string, row: Row = {}): LocatedRow => ({ ...row, [HOME]: locationId });
export const homeOf = (row: LocatedRow, { locationId }: ServerContext): string => row[HOME] ?? locationId;

export function createContext(request: Omit<ServerContext, "query" | "database">): ServerContext {
  const { services } = request;
  // Opened once for each request: the demo's day goes on with every opening.
  const open = new Map<string, LocationDatabase>();
  const databaseOf = (locationId: string) => {
    const database = open.get(locationId) ?? services.database(locationId);
    open.set(locationId, database);
    return database;
  };
  return {
    ...request,
    database: (row) => databaseOf(row?.[HOME] ?? request.locationId),
    query: ({ text, values }, row) => {
      const home = row?.[HOME] ?? request.locationId;
      return databaseOf(home)
        .query(text, ...values)
        .map((found) => rowOf(home, found));
    },
  };
}
