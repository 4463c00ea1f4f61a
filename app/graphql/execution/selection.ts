import {
  type FieldNode,
  getArgumentValues,
  getNamedType,
  getNullableType,
  type GraphQLField,
  GraphQLError,
  type GraphQLObjectType,
  isListType,
  isObjectType,
} from "graphql";
import { typeMappings } from "../types";
import { leafReader } from "./leaves";
import type { Asked, Order, Read, TypeMapping, Value } from "./mapping";
import { collectFields, type Operation, type VariableValues } from "./operation";
import { raw, type Sql } from "./sql";
import { type Run, Template } from "./template";

type JsonObject = Record<string, unknown>;
/** Turns into its final form, in place, what SQL could not. */
export type Finish = (object: JsonObject) => void;

export type SchemaField = GraphQLField<unknown, unknown>;
export type FieldNodes = readonly [FieldNode, ...FieldNode[]];

export function mappingOf(typeName: string): TypeMapping {
  const mapping = typeMappings[typeName];
  if (!mapping) throw new GraphQLError(`The device stores no ${typeName}`);
  return mapping;
}

/** The schema has checked the arguments, so they are what the mapping of the field declares. */
export const askedOf = (
  field: SchemaField,
  [node]: FieldNodes,
  { variables, context }: Run,
): Asked<never> => ({
  args: getArgumentValues(field, node, variables) as never,
  context,
});

const NOTHING_ASKED = {} as Asked<never>;

export function orderSql(row: Sql, mapping: TypeMapping, order: Order): string {
  const columns = Object.entries(order).map(([name, way]) => `${row.text}."${name}" ${way}`);
  // Equal values would otherwise come in another order each time the engine takes another way to the rows.
  const ties = (mapping.key ?? ["id"]).map((name) => `${row.text}."${name}"`);
  return ` ORDER BY ${[...columns, ...ties].join(", ")}`;
}

/**
 * Writes the selections of one root field as SQL that builds the nested answer as JSON: each object is a
 * json_object, each nested selection a subquery over indexed keys.
 */
export class SelectionCompiler {
  readonly template = new Template();
  private aliases = 0;

  constructor(
    private readonly operation: Operation,
    private readonly variables: VariableValues,
  ) {}

  newRow(): Sql {
    return raw(`t${this.aliases++}`);
  }

  /** The object that a row becomes. */
  object(type: GraphQLObjectType, nodes: FieldNodes, row: Sql): Finish | null {
    const mapping = mappingOf(type.name);
    const selectionSets = nodes.flatMap(({ selectionSet }) => selectionSet ?? []);
    const reads: (readonly [string, Read])[] = [];
    const nested: (readonly [string, Finish])[] = [];
    let separator = "";
    this.template.text("json_object(");
    for (const [key, fieldNodes] of collectFields(this.operation, type, selectionSets, this.variables)) {
      this.template.text(`${separator}'${key}', `);
      separator = ", ";
      const name = fieldNodes[0].name.value;
      if (name === "__typename") {
        this.template.text(`'${type.name}'`);
        continue;
      }
      const field = type.getFields()[name];
      if (!field) throw new GraphQLError(`Cannot query field "${name}" on type "${type.name}"`);
      if (isObjectType(getNamedType(field.type))) {
        const finish = this.relation(type, mapping, field, fieldNodes, row);
        if (finish) nested.push([key, finish]);
      } else {
        const read = this.value(type, mapping, field, fieldNodes, row);
        if (read) reads.push([key, read]);
      }
    }
    this.template.text(")");
    return finisher(reads, nested);
  }

  private value(
    type: GraphQLObjectType,
    mapping: TypeMapping,
    field: SchemaField,
    nodes: FieldNodes,
    row: Sql,
  ) {
    const source = mapping.fields[field.name];
    if (source?.kind === "expression") {
      if (source.varies) this.template.gap((run) => source.sql(row, askedOf(field, nodes, run)));
      else this.template.sql(source.sql(row, NOTHING_ASKED));
    } else this.template.text(`${row.text}."${source?.kind === "column" ? source.column : field.name}"`);
    return leafReader(type.name, mapping, field.name, field.type);
  }

  private relation(
    type: GraphQLObjectType,
    mapping: TypeMapping,
    field: SchemaField,
    nodes: FieldNodes,
    row: Sql,
  ) {
    const source = mapping.fields[field.name];
    const otherType = getNamedType(field.type);
    if (source?.kind !== "relation" || !isObjectType(otherType))
      throw new GraphQLError(`Only the server answers ${type.name}.${field.name}`);
    const other = this.newRow();
    const otherMapping = mappingOf(otherType.name);
    const isList = isListType(getNullableType(field.type));
    const order = source.order ? orderSql(other, otherMapping, source.order) : "";

    const rows = `${otherMapping.table} AS ${other.text}`;
    // An object that went through a sort comes out as text. So a list sorts inside the aggregate, and the first of
    // several rows is found before it becomes an object. In some versions of SQLite what a subquery gives is text as well,
    // which json() mends.
    const [start, from, end] = isList
      ? ["json((SELECT json_group_array(", `${order}) FROM ${rows} WHERE `, "))"]
      : order
        ? ["json((SELECT ", ` FROM (SELECT * FROM ${rows} WHERE `, `${order} LIMIT 1) AS ${other.text}))`]
        : ["json((SELECT ", ` FROM ${rows} WHERE `, " LIMIT 1))"];

    this.template.text(start);
    const finish = this.object(otherType, nodes, other);
    this.template.text(from);
    if (source.varies) this.template.gap((run) => source.on(row, other, askedOf(field, nodes, run)));
    else this.template.sql(source.on(row, other, NOTHING_ASKED));
    this.template.text(end);
    return finish;
  }
}

function finisher(
  reads: readonly (readonly [string, Read])[],
  nested: readonly (readonly [string, Finish])[],
) {
  if (reads.length === 0 && nested.length === 0) return null;
  return (object: JsonObject): void => {
    for (const [key, read] of reads) object[key] = read(object[key] as Value);
    for (const [key, finish] of nested) {
      const value = object[key];
      if (Array.isArray(value)) value.forEach(finish);
      else if (value) finish(value as JsonObject);
    }
  };
}
