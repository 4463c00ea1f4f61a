import {
  execute,
  getNamedType,
  getNullableType,
  type GraphQLFieldResolver,
  isListType,
  parse,
} from "graphql";
import { toGlobalId } from "../../core/globalId";
import { dbManager, type SqlRow } from "../../database";
import { rootFields } from "../fields";
import type { Asked, Order, RequestContext, Value } from "./mapping";
import { getSchema } from "./schema";
import { mappingOf, orderSql } from "./selection";
import { allOf, raw, type Sql, sql } from "./sql";

/**
 * The slow, simple way to the same answers, for tests: the standard executor, and one statement for every field of
 * every row. It reads the mappings that the compiled plans read, and nothing else of them.
 */
const [ROW, OTHER] = [raw("this_row"), raw("other_row")];

const rows = ({ text, values }: Sql) => dbManager.runReadQuery(text, values);

const ordered = (typeName: string, row: Sql, order: Order | undefined) =>
  raw(order ? orderSql(row, mappingOf(typeName), order) : "");

const resolveRoot: GraphQLFieldResolver<unknown, RequestContext> = async (_, args, context, info) => {
  const type = getNamedType(info.returnType).name;
  const field = rootFields[info.fieldName] ?? {};
  const asked = { args, context } as Asked<never>;
  const order = typeof field.order === "function" ? undefined : field.order;
  const found = await rows(
    sql`SELECT ${ROW}.* FROM ${raw(mappingOf(type).table)} AS ${ROW} WHERE ${field.where?.(ROW, asked) ?? raw("1")}${ordered(type, ROW, order)}`,
  );
  return isListType(getNullableType(info.returnType)) ? found : (found[0] ?? null);
};

const resolveField: GraphQLFieldResolver<SqlRow, RequestContext> = async (source, args, context, info) => {
  const { name: typeName } = info.parentType;
  const mapping = mappingOf(typeName);
  const field = mapping.fields[info.fieldName];
  const asked = { args, context } as Asked<never>;
  const isThisRow = allOf(
    ...(mapping.key ?? ["id"]).map((key) => sql`${ROW}.${raw(key)} = ${source[key] ?? null}`),
  );
  const thisTable = raw(mapping.table);

  if (field?.kind === "relation") {
    const other = getNamedType(info.returnType).name;
    const found = await rows(
      sql`SELECT ${OTHER}.* FROM ${thisTable} AS ${ROW} JOIN ${raw(mappingOf(other).table)} AS ${OTHER}
        ON ${field.on(ROW, OTHER, asked)} WHERE ${isThisRow}${ordered(other, OTHER, field.order)}`,
    );
    return isListType(getNullableType(info.returnType)) ? found : (found[0] ?? null);
  }
  if (info.fieldName === "id" && !mapping.rawId) return toGlobalId(typeName, String(source.id));
  const value =
    field?.kind === "expression"
      ? (
          await rows(
            sql`SELECT ${field.sql(ROW, asked)} AS value FROM ${thisTable} AS ${ROW} WHERE ${isThisRow}`,
          )
        )[0]?.value
      : source[field?.column ?? info.fieldName];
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
    fieldResolver: (source, args, context: RequestContext, info) =>
      (info.parentType === info.schema.getQueryType() ? resolveRoot : resolveField)(
        source as SqlRow,
        args,
        context,
        info,
      ),
  });
