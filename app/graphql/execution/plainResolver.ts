import {
  execute,
  type FieldNode,
  getArgumentValues,
  getNamedType,
  getNullableType,
  type GraphQLFieldResolver,
  type GraphQLObjectType,
  type GraphQLResolveInfo,
  isListType,
  isObjectType,
  Kind,
  parse,
} from "graphql";
import { fromGlobalId, toGlobalId } from "../../core/globalId";
import { dbManager, type SqlRow } from "../../database";
import { rootFields } from "../fields";
import type { Asked, RelationField, RequestContext, Value } from "./mapping";
import { relationOrder } from "./order";
import { rootOrder } from "./plan";
import { getSchema } from "./schema";
import { mappingOf, rowsOf } from "./selection";
import { allOf, raw, type Sql, sql } from "./sql";

/**
 * The slow, simple way to the same answers, for tests: the standard executor, and one statement for every field of
 * every row. It reads the mappings that the compiled plans read, and nothing else of them.
 */
const [ROW, OTHER] = [raw("this_row"), raw("other_row")];

const query = ({ text, values }: Sql) => dbManager.runReadQuery(text, values);
const rowsAs = (type: GraphQLObjectType, row: Sql) => raw(rowsOf(type.name, row));
const sameRow = (type: GraphQLObjectType, row: SqlRow) =>
  allOf(...(mappingOf(type.name).key ?? ["id"]).map((key) => sql`${ROW}.${raw(key)} = ${row[key] ?? null}`));

interface Relation {
  readonly source: RelationField;
  readonly type: GraphQLObjectType;
  readonly nodes: readonly FieldNode[];
  readonly args: unknown;
}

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

/** Whether rows are left out that the relation leads nowhere from. */
const isRequired = ({ source, type, nodes }: Relation, info: GraphQLResolveInfo): boolean =>
  source.required ??
  (!source.optional && selectedRelations(type, nodes, info).some((relation) => isRequired(relation, info)));

async function related(
  type: GraphQLObjectType,
  row: SqlRow,
  relation: Relation,
  context: RequestContext,
  info: GraphQLResolveInfo,
): Promise<readonly SqlRow[]> {
  const asked = { args: relation.args, context } as Asked<never>;
  const order = relationOrder(ROW, OTHER, mappingOf(relation.type.name), relation.source);
  const found = await query(
    sql`SELECT ${OTHER}.* FROM ${rowsAs(type, ROW)} JOIN ${rowsAs(relation.type, OTHER)}
      ON ${relation.source.on(ROW, OTHER, asked)} WHERE ${sameRow(type, row)}${order}`,
  );
  return wholeRows(relation.type, found, relation.nodes, context, info);
}

async function wholeRows(
  type: GraphQLObjectType,
  rows: readonly SqlRow[],
  nodes: readonly FieldNode[],
  context: RequestContext,
  info: GraphQLResolveInfo,
): Promise<readonly SqlRow[]> {
  const needed = selectedRelations(type, nodes, info).filter((relation) => isRequired(relation, info));
  const whole: SqlRow[] = [];
  for (const row of rows) {
    const found = await Promise.all(needed.map((relation) => related(type, row, relation, context, info)));
    if (found.every(({ length }) => length > 0)) whole.push(row);
  }
  return whole;
}

const oneOrAll = (rows: readonly SqlRow[], { returnType }: GraphQLResolveInfo) =>
  isListType(getNullableType(returnType)) ? rows : (rows[0] ?? null);

const TYPE = Symbol("type");

const resolveNode: GraphQLFieldResolver<unknown, RequestContext, { id: string }> = async (
  _,
  args,
  context,
  info,
) => {
  const { type: typeName, id } = fromGlobalId(args.id);
  const type = info.schema.getType(typeName) as GraphQLObjectType;
  const found = await query(sql`SELECT * FROM ${rowsAs(type, ROW)} WHERE id = ${id}`);
  const [row] = await wholeRows(type, found, info.fieldNodes, context, info);
  return row && { ...row, [TYPE]: typeName };
};

const resolveRoot: GraphQLFieldResolver<unknown, RequestContext> = async (source, args, context, info) => {
  if (info.fieldName === "node") return resolveNode(source, args as { id: string }, context, info);
  const type = getNamedType(info.returnType) as GraphQLObjectType;
  const field = rootFields[info.fieldName] ?? {};
  const asked = { args, context } as Asked<never>;
  const found = await query(
    sql`SELECT ${ROW}.* FROM ${rowsAs(type, ROW)} WHERE ${field.where?.(ROW, asked) ?? raw("1")}${rootOrder(field, type.name, ROW, asked)}`,
  );
  const whole = await wholeRows(type, found, info.fieldNodes, context, info);
  return oneOrAll(whole.slice(0, field.limit?.(args as never) ?? undefined), info);
};

const resolveField: GraphQLFieldResolver<SqlRow, RequestContext> = async (source, args, context, info) => {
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
  if (fieldName === "id" && !mapping.rawId) return toGlobalId(type.name, String(source.id));
  let value = source[field?.kind === "column" ? field.column : fieldName];
  if (field?.kind === "expression") {
    const computed = field.sql(ROW, { args, context } as Asked<never>);
    const [row] = await query(
      sql`SELECT ${computed} AS value FROM ${rowsAs(type, ROW)} WHERE ${sameRow(type, source)}`,
    );
    value = row?.value;
  }
  return field?.read ? field.read(value as Value) : value;
};

export const executePlainly = async (
  text: string,
  variableValues: Record<string, unknown>,
  contextValue: RequestContext,
) =>
  execute({
    schema: getSchema(),
    document: parse(text),
    variableValues,
    contextValue,
    typeResolver: (source) => (source as { readonly [TYPE]: string })[TYPE],
    fieldResolver: (source, args, context: RequestContext, info) =>
      (info.parentType === info.schema.getQueryType() ? resolveRoot : resolveField)(
        source as SqlRow,
        args,
        context,
        info,
      ),
  });
