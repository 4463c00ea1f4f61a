/*
 * Answers GraphQL fields one by one with small SQL statements, and passes each row on as the
 * source of the fields below it. resolvePlainly sends the fields of Query to resolveRoot and the
 * others to resolveField. Both rely on wholeRows to drop incomplete rows, and it calls related,
 * which calls it back, down the nested selections. Nothing is kept between calls: what later steps
 * must know of a row travels on it under the TABLE and TYPE symbols.
 */
import {
  type FieldNode,
  getArgumentValues,
  getNamedType,
  getNullableType,
  GraphQLError,
  type GraphQLFieldResolver,
  type GraphQLObjectType,
  type GraphQLResolveInfo,
  isListType,
  isObjectType,
  Kind,
} from "graphql";
import { fromGlobalId, toGlobalId } from "../../core/globalId";
import type { SqlRow } from "../../platform/sqlite";
import { rootFields } from "../fields";
import type { RootField } from "../fields/rootField";
import type { Asked, RelationField, RequestContext, Value } from "./mapping";
import { relationOrder } from "./order";
import { nodeField, rootOrder, UNAUTHORIZED } from "./plan";
import { mappingOf, rowsOf } from "./selection";
import { allOf, raw, type Sql, sql } from "./sql";

/**
 * The slow, simple way to the same answers, for the tests and the local server: the standard executor, and one
 * statement for every field of every row. It reads the mappings that the compiled plans read, and nothing else of them.
 */
export interface PlainContext extends RequestContext {
  /** Reads rows that belong to `row`, or those that a field of Query starts from. */
  query(statement: Sql, row?: SqlRow): Promise<readonly SqlRow[]> | readonly SqlRow[];
}

/**
 * Fixed aliases are enough, since FROM names two rows at most: the one a statement starts from and
 * the one it leads to.
 */
const [ROW, OTHER] = [raw("this_row"), raw("other_row")];

const asking = (args: unknown, context: RequestContext) => ({ args, context }) as Asked<never>;

const rowsAs = (type: GraphQLObjectType, row: Sql) => raw(rowsOf(type.name, row));

/**
 * A symbol cannot clash with a column name, and object spread copies it, so the mark outlives a
 * copy of the row.
 */
const TABLE = Symbol("table");

/** Marks a row as one of `table`, which has the same columns as its type's own table. */
export const keptIn = <Row extends SqlRow>(table: string, row: Row): Row => ({ ...row, [TABLE]: table });

const rowsBeside = (type: GraphQLObjectType, row: SqlRow): Sql => {
  const { [TABLE]: table } = row as { readonly [TABLE]?: string };
  return table === undefined ? rowsAs(type, ROW) : sql`${raw(`"${table}"`)} AS ${ROW}`;
};
/**
 * Compares each key column, or id where the mapping names no key. A missing value becomes null,
 * which equals nothing in SQL, so such a row finds no match.
 */
const sameRow = (type: GraphQLObjectType, row: SqlRow) =>
  allOf(...(mappingOf(type.name).key ?? ["id"]).map((key) => sql`${ROW}.${raw(key)} = ${row[key] ?? null}`));

interface Relation {
  readonly source: RelationField;
  readonly type: GraphQLObjectType;
  readonly nodes: readonly FieldNode[];
  readonly args: unknown;
}

/**
 * Looks through inline fragments one level deep. A field that the type does not list, such as
 * __typename, or one that is no relation gives an empty array and so drops out.
 */
const selectedRelations = (
  type: GraphQLObjectType,
  nodes: readonly FieldNode[],
  info: GraphQLResolveInfo,
): readonly Relation[] =>
  nodes
    .flatMap(({ selectionSet }) => selectionSet?.selections ?? [])
    .flatMap((node) => (node.kind === Kind.INLINE_FRAGMENT ? node.selectionSet.selections : node))
    .flatMap((node) => {
      const field = node.kind === Kind.FIELD ? type.getFields()[node.name.value] : undefined;
      const source = field && mappingOf(type.name).fields[field.name];
      const other = field && getNamedType(field.type);
      if (node.kind !== Kind.FIELD || !field || source?.kind !== "relation" || !isObjectType(other))
        return [];
      const args = getArgumentValues(field, node, info.variableValues);
      return [{ source, type: other, nodes: [node], args }];
    });

/** Whether a row is left out when this relation leads nowhere. */
const isRequired = ({ source, type, nodes }: Relation, info: GraphQLResolveInfo): boolean =>
  source.required ??
  (!source.optional && selectedRelations(type, nodes, info).some((relation) => isRequired(relation, info)));

/**
 * Starts from the row itself, found again by its key, so that the condition of the relation can
 * use columns of both sides. The result goes through wholeRows, so a related row that is itself
 * incomplete counts as not found.
 */
async function related(
  type: GraphQLObjectType,
  row: SqlRow,
  relation: Relation,
  context: PlainContext,
  info: GraphQLResolveInfo,
): Promise<readonly SqlRow[]> {
  const asked = asking(relation.args, context);
  const order = relationOrder(ROW, OTHER, mappingOf(relation.type.name), relation.source);
  const found = await context.query(
    sql`SELECT ${OTHER}.* FROM ${rowsBeside(type, row)} JOIN ${rowsAs(relation.type, OTHER)}
      ON ${relation.source.on(ROW, OTHER, asked)} WHERE ${sameRow(type, row)}${order}`,
    row,
  );
  return wholeRows(relation.type, found, relation.nodes, context, info);
}

async function wholeRows(
  type: GraphQLObjectType,
  rows: readonly SqlRow[],
  nodes: readonly FieldNode[],
  context: PlainContext,
  info: GraphQLResolveInfo,
): Promise<readonly SqlRow[]> {
  // With no required relation, all rows stay. If there are two and they find 1 and 0 rows, the row
  // is left out. The order of the input is kept, so the ORDER BY of the statement still holds.
  const needed = selectedRelations(type, nodes, info).filter((relation) => isRequired(relation, info));
  const whole: SqlRow[] = [];
  for (const row of rows) {
    const found = await Promise.all(needed.map((relation) => related(type, row, relation, context, info)));
    if (found.every(({ length }) => length > 0)) whole.push(row);
  }
  return whole;
}

/**
 * A non-null list still counts as a list, because getNullableType takes off the outer wrapper
 * first.
 */
const oneOrAll = (rows: readonly SqlRow[], { returnType }: GraphQLResolveInfo) =>
  isListType(getNullableType(returnType)) ? rows : (rows[0] ?? null);

const refuse = async (
  { refusedWhen }: RootField,
  args: unknown,
  context: PlainContext,
  from?: SqlRow,
): Promise<void> => {
  if (!refusedWhen) return;
  // The condition is a statement of its own, asked before the rows are read. Both 0 and NULL let
  // the request pass.
  const [row] = await context.query(sql`SELECT ${refusedWhen(asking(args, context))} AS refused`, from);
  if (row?.refused) throw new GraphQLError(UNAUTHORIZED);
};

const TYPE = Symbol("type");

/** The record that `node` finds. `from` tells the reader where to look. */
export const resolveNode = async (
  args: { readonly id: string },
  context: PlainContext,
  info: GraphQLResolveInfo,
  from?: SqlRow,
) => {
  const { type: typeName } = fromGlobalId(args.id);
  const type = info.schema.getType(typeName) as GraphQLObjectType;
  const field = nodeField(typeName);
  await refuse(field, args, context, from);
  const found = await context.query(
    sql`SELECT * FROM ${rowsAs(type, ROW)} WHERE ${field.where(ROW, asking(args, context))}`,
    from,
  );
  const [row] = await wholeRows(type, found, info.fieldNodes, context, info);
  // typeOfNode reads this mark later to tell which object type the record has. No row gives
  // undefined, which GraphQL answers with null.
  return row && { ...row, [TYPE]: typeName };
};

/** The rows that a field of Query starts from; `from` tells the reader where to look. */
export const rootRows = async (
  fieldName: string,
  typeName: string,
  args: unknown,
  context: PlainContext,
  from?: SqlRow,
): Promise<readonly SqlRow[]> => {
  const field = rootFields[fieldName] ?? {};
  const asked = asking(args, context);
  await refuse(field, args, context, from);
  return context.query(
    sql`SELECT ${ROW}.* FROM ${raw(rowsOf(typeName, ROW))} WHERE ${field.where?.(ROW, asked) ?? raw("1")}${rootOrder(field, typeName, ROW, asked)}`,
    from,
  );
};

const resolveRoot: GraphQLFieldResolver<unknown, PlainContext> = async (_, args, context, info) => {
  if (info.fieldName === "node") return resolveNode(args as { id: string }, context, info);
  const type = getNamedType(info.returnType) as GraphQLObjectType;
  const found = await rootRows(info.fieldName, type.name, args, context);
  const whole = await wholeRows(type, found, info.fieldNodes, context, info);
  // The limit comes after wholeRows, so an incomplete row takes no place: with a limit of 2 and
  // rows A, B, C of which B is incomplete, the answer is A and C. A limit of null keeps all rows.
  return oneOrAll(whole.slice(0, rootFields[info.fieldName]?.limit?.(args as never) ?? undefined), info);
};

const resolveField: GraphQLFieldResolver<SqlRow, PlainContext> = async (source, args, context, info) => {
  const { parentType: type, fieldName, fieldNodes: nodes } = info;
  const mapping = mappingOf(type.name);
  const field = mapping.fields[fieldName];
  if (field?.kind === "relation") {
    const other = getNamedType(info.returnType) as GraphQLObjectType;
    return oneOrAll(
      await related(type, source, { source: field, type: other, nodes, args }, context, info),
      info,
    );
  }
  // The type's name goes into the id so that resolveNode can get it back with fromGlobalId.
  if (fieldName === "id" && !mapping.rawId) return toGlobalId(type.name, String(source.id));
  // For an expression this first value is replaced by what the statement computes from the same
  // row. A read function, where the mapping has one, converts last.
  let value = source[field?.kind === "column" ? field.column : fieldName];
  if (field?.kind === "expression") {
    const computed = field.sql(ROW, asking(args, context));
    const [row] = await context.query(
      sql`SELECT ${computed} AS value FROM ${rowsBeside(type, source)} WHERE ${sameRow(type, source)}`,
      source,
    );
    value = row?.value;
  }
  return field?.read ? field.read(value as Value) : value;
};

export const resolvePlainly: GraphQLFieldResolver<unknown, PlainContext> = (source, args, context, info) =>
  info.parentType === info.schema.getQueryType()
    ? resolveRoot(source, args, context, info)
    : resolveField(source as SqlRow, args, context, info);

export const typeOfNode = (source: unknown): string => (source as { readonly [TYPE]: string })[TYPE];
