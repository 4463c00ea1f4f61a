/*
 * Compiles each top-level field of a query into an SQL template, then fills the template for each
 * run and turns the one row it gives into the field's value. compileQuery splits the operation by
 * answer key, compileField picks a list, an object or a node plan, and toPlan ties the template to
 * the reader of its columns. The template grows in the order of the calls, so those in compileList
 * and compileObject cannot change places. Conditions, orders and limits that depend on a run go
 * into gaps, which start fills.
 */
import {
  getNamedType,
  getNullableType,
  GraphQLError,
  type GraphQLObjectType,
  isListType,
  isObjectType,
} from "graphql";
import { findEntity } from "../../database/entities";
import { findReadTables } from "../../database/tableNames";
import type { SqlRow, SqlStatement } from "../../platform/sqlite";
import { rootFields } from "../fields";
import { byId, type RootField } from "../fields/rootField";
import { parseId } from "./ids";
import type { Asked, TypeMapping } from "./mapping";
import { buildAll, buildOne, type Repeated } from "./objects";
import { collectFields, type Operation, type VariableValues } from "./operation";
import { columnOrder, directionOf, orderSql } from "./order";
import { getObjectType } from "./schemaTypes";
import {
  askedOf,
  type FieldNodes,
  type ListBeside,
  mappingOf,
  rowsOf,
  type SchemaField,
  SelectionCompiler,
} from "./selection";
import { allOf, raw, type Sql, sql } from "./sql";
import type { Run } from "./template";

/** A field of Query, compiled. */
interface FieldPlan {
  readonly key: string;
  readonly name: string;
  start(run: Run): FieldRun;
}

export interface FieldRun {
  /** Always gives one row. */
  readonly statement: SqlStatement;
  /** The tables that the statement reads. They can differ from run to run, as its conditions do. */
  readonly tables: readonly string[];
  /** Makes the field's value from that row. */
  read(row: SqlRow | undefined): unknown;
}

export const UNAUTHORIZED = "UNAUTHORIZED";

/** The column to sort by. The request names it, or a field of the type. */
function sortColumn(typeName: string, { table, fields }: TypeMapping, name: string): string {
  // The name becomes part of the statement's text, so just mapped columns and columns of the table
  // pass. A field that is a relation or an expression is refused, even if the table has a column
  // of that name.
  const field = fields[name];
  if (field?.kind === "column") return field.column;
  if (!field && findEntity(table)?.columns.some((column) => column.name === name)) return name;
  throw new GraphQLError(`${typeName} cannot be sorted by "${name}"`);
}

export function rootOrder(source: RootField, typeName: string, row: Sql, asked: Asked<never>): Sql {
  const mapping = mappingOf(typeName);
  if (typeof source.order !== "function")
    return source.order ? orderSql(row, mapping, columnOrder(row, source.order)) : raw("");
  // The function can give nothing, finished SQL, which has a text, or a name and direction to look
  // up. For the alias t, the column title, the direction desc and the key id, the result is ORDER
  // BY t."title" DESC, t."id".
  const order = source.order(row, asked);
  if (!order) return raw("");
  if ("text" in order) return orderSql(row, mapping, order);
  const direction = directionOf(order.orderDirection);
  return orderSql(
    row,
    mapping,
    columnOrder(row, { [sortColumn(typeName, mapping, order.orderBy)]: direction }),
  );
}

interface Answer {
  /** The columns that hold the answer, as JSON. */
  readonly columns: readonly string[];
  /** Makes the answer from the parsed columns, in their order. */
  readonly read: (values: readonly unknown[], repeated: Repeated) => unknown;
}

/**
 * Without a limit the conditions stand in the main query. With one they move into a subquery that
 * has the same alias as the row, so the object's expressions and the joins work unchanged around
 * it.
 */
function compileList(
  { where = () => raw("1"), limit, ...source }: RootField,
  field: SchemaField,
  nodes: FieldNodes,
  type: GraphQLObjectType,
  compiler: SelectionCompiler,
): Answer {
  const row = compiler.newRow();
  const { template } = compiler;
  // Used twice where there is a limit: in the aggregate for the order of the array, and in the
  // subquery to decide which rows come within the limit.
  const order = (run: Run) => rootOrder(source, type.name, row, askedOf(field, nodes, run));
  template.text("SELECT json_group_array(");
  const { shape, joins } = compiler.object(type, nodes, row);
  const rows = rowsOf(type.name, row);
  template
    .gap(order)
    .text(limit ? `) AS answer FROM (SELECT ${row.text}.* FROM ${rows}` : `) AS answer FROM ${rows}${joins}`)
    .text(" WHERE ")
    .gap((run) => sql`(${where(row, askedOf(field, nodes, run))})`);
  compiler.isWhole(type, nodes, row);
  // The LIMIT follows what isWhole adds to WHERE, so rows are left out before they are counted. A
  // limit of null becomes -1, which SQLite takes as no limit.
  if (limit)
    template
      .gap(order)
      .gap((run) => sql` LIMIT ${limit(askedOf(field, nodes, run).args) ?? -1}`)
      .text(`) AS ${row.text}${joins}`);
  return { columns: ["answer"], read: ([answer], repeated) => buildAll(shape, answer, repeated) };
}

function compileObject(
  { where = () => raw("1"), refusedWhen }: RootField,
  field: SchemaField,
  nodes: FieldNodes,
  type: GraphQLObjectType,
  compiler: SelectionCompiler,
): Answer {
  const row = compiler.newRow();
  const { template } = compiler;
  const [key = "id"] = mappingOf(type.name).key ?? [];
  const lists: ListBeside[] = [];
  // The LEFT JOIN below fills the row with NULL when nothing matches. A NULL key therefore means
  // that there is no such object, and the answer is NULL instead of an array of NULLs.
  template.text(`SELECT CASE WHEN ${row.text}."${key}" IS NOT NULL THEN `);
  const { shape, joins } = compiler.object(type, nodes, row, lists);
  template.text(" END AS answer");
  lists.forEach((list, at) => template.text(", (").append(list.template).text(`) AS list${at}`));
  if (refusedWhen) template.gap((run) => sql`, ${refusedWhen(askedOf(field, nodes, run))} AS refused`);
  // The statement gives a row also when there is no such object, and that row says so.
  template
    .text(` FROM (SELECT 1) LEFT JOIN ${rowsOf(type.name, row)} ON `)
    .gap((run) => sql`(${where(row, askedOf(field, nodes, run))})`);
  // These conditions belong to ON as well. In a WHERE they would remove the only row, and the
  // refused column with it.
  compiler.isWhole(type, nodes, row);
  template.text(`${joins} LIMIT 1`);
  return {
    columns: ["answer", ...lists.map((_, at) => `list${at}`)],
    read([answer, ...found], repeated) {
      const values = answer as unknown[];
      // Each list has its slot in the answer's array: a list with place 3 that was selected as
      // list0 goes into values[3] before the object is built.
      lists.forEach(({ place }, at) => (values[place] = found[at]));
      return buildOne(shape, values, repeated);
    },
  };
}

function compileField(
  operation: Operation,
  variables: VariableValues,
  key: string,
  nodes: FieldNodes,
): FieldPlan {
  const name = nodes[0].name.value;
  const field = getObjectType("Query")?.getFields()[name];
  if (!field) throw new GraphQLError(`Cannot query field "${name}" on type "Query"`);
  if (name === "node") return nodePlan(operation, variables, key, field, nodes);
  const source = rootFields[name];
  const type = getNamedType(field.type);
  if (!source || !isObjectType(type)) throw new GraphQLError(`Only the server answers "${name}"`);
  const compiler = new SelectionCompiler(operation, variables);
  const compile = isListType(getNullableType(field.type)) ? compileList : compileObject;
  return toPlan(key, name, compiler, compile(source, field, nodes, type, compiler));
}

function toPlan(
  key: string,
  name: string,
  compiler: SelectionCompiler,
  { columns, read }: Answer,
): FieldPlan {
  const readRepeated = compiler.addRepeated(columns);
  // Remembers the tables of the latest text. A gap can change the text from run to run, but the
  // same text with other values needs no new search.
  let latest = { text: "", tables: findReadTables("") };
  return {
    key,
    name,
    start: (run) => {
      const { text, values } = compiler.template.fill(run);
      if (text !== latest.text) latest = { text, tables: findReadTables(text) };
      return {
        statement: [text, values],
        tables: latest.tables,
        read: (row) => {
          // Comes before the look at the answer, so a refused request fails whether or not the
          // object exists. Below, NULL means an object that was not found, while an empty list
          // arrives as the text [] and goes on to read.
          if (row?.refused) throw new GraphQLError(UNAUTHORIZED);
          if (!row?.answer) return null;
          return read(
            columns.map((column) => JSON.parse(String(row[column]))),
            readRepeated(row),
          );
        },
      };
    },
  };
}

const NO_SUCH_OBJECT: FieldRun = { statement: ["SELECT NULL"], tables: [], read: () => null };

/** How `node` finds a record of a type, under the same conditions as the type's own field of Query. */
export const nodeField = (typeName: string) =>
  ({
    // The refusal beside it is looked up under the type's name with a small first letter:
    // InformationSubcategory becomes informationSubcategory. Without such a field of Query there
    // is no refusal.
    where: (row, asked) =>
      allOf(byId.where(row, asked), mappingOf(typeName).isVisibleTo?.(row, asked.context.personId)),
    refusedWhen: rootFields[`${typeName.charAt(0).toLowerCase()}${typeName.slice(1)}`]?.refusedWhen,
  }) satisfies RootField;

/** `node` finds records of all types. The id names the type, so each type asked for gets a statement of its own. */
function nodePlan(
  operation: Operation,
  variables: VariableValues,
  key: string,
  field: SchemaField,
  nodes: FieldNodes,
): FieldPlan {
  // Filled as runs name new types. A null entry records a name without an object type that is a
  // Node, so it is looked up once and from then on gives NO_SUCH_OBJECT.
  const plans = new Map<string, FieldPlan | null>();
  const planFor = (typeName: string): FieldPlan | null => {
    const type = getObjectType(typeName);
    if (!type?.getInterfaces().some(({ name }) => name === "Node")) return null;
    const compiler = new SelectionCompiler(operation, variables);
    return toPlan(key, "node", compiler, compileObject(nodeField(typeName), field, nodes, type, compiler));
  };
  return {
    key,
    name: "node",
    start: (run) => {
      const { id } = askedOf(field, nodes, run).args as { readonly id: string };
      const typeName = parseId(id)?.type ?? "";
      if (!plans.has(typeName)) plans.set(typeName, planFor(typeName));
      return plans.get(typeName)?.start(run) ?? NO_SUCH_OBJECT;
    },
  };
}

/** A compiled field, or why it can't be compiled: such a field fails alone. */
export type Planned = FieldPlan | { readonly key: string; readonly name: string; readonly error: unknown };

export function compileQuery(operation: Operation, variables: VariableValues): readonly Planned[] {
  const queryType = getObjectType("Query");
  if (!queryType) throw new GraphQLError("The schema has no queries");
  const groups = collectFields(operation, queryType, [operation.definition.selectionSet], variables);
  return [...groups].map(([key, nodes]) => {
    try {
      return compileField(operation, variables, key, nodes);
    } catch (error) {
      return { key, name: nodes[0].name.value, error };
    }
  });
}
