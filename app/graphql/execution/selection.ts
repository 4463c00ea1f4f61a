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
import type { SqlRow } from "../../platform/sqlite";
import { typeMappings } from "../types";
import { leafReader } from "./leaves";
import type { Asked, Read, RelationField, TypeMapping, Value } from "./mapping";
import { collectFields, type Operation, type VariableValues } from "./operation";
import { relationOrder } from "./order";
import { raw, type Sql } from "./sql";
import { type Run, Template } from "./template";

export type JsonObject = Record<string, unknown>;
/** The objects that an answer only names, by database id. One entry for each field that does so. */
export type Repeated = readonly Readonly<Record<string, JsonObject>>[];
/** Turns into its final form, in place, what SQL could not. */
export type Finish = (object: JsonObject, repeated: Repeated) => void;

export type SchemaField = GraphQLField<unknown, unknown>;
export type FieldNodes = readonly [FieldNode, ...FieldNode[]];

export function mappingOf(typeName: string): TypeMapping {
  const mapping = typeMappings[typeName];
  if (!mapping) throw new GraphQLError(`The device stores no ${typeName}`);
  return mapping;
}

/** What a type's rows are read from. */
export const rowsOf = (typeName: string, row: Sql): string => {
  const { table, rows = `"${table}"` } = mappingOf(typeName);
  return `${rows} AS ${row.text}`;
};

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

interface SelectedField {
  /** The field's name in the answer. */
  readonly key: string;
  readonly nodes: FieldNodes;
  /** None for __typename. */
  readonly field?: SchemaField;
  readonly relation?: Relation;
}

/** A field that leads to other rows. */
interface Relation {
  readonly field: SchemaField;
  readonly nodes: FieldNodes;
  readonly source: RelationField;
  readonly type: GraphQLObjectType;
  readonly isList: boolean;
}

function relationOf(type: GraphQLObjectType, field: SchemaField, nodes: FieldNodes): Relation | undefined {
  const otherType = getNamedType(field.type);
  if (!isObjectType(otherType)) return undefined;
  const source = mappingOf(type.name).fields[field.name];
  if (source?.kind !== "relation")
    throw new GraphQLError(`Only the server answers ${type.name}.${field.name}`);
  return { field, nodes, source, type: otherType, isList: isListType(getNullableType(field.type)) };
}

/**
 * Writes the selections of one root field as SQL that builds the nested answer as JSON: each object is a
 * json_object, each nested selection a subquery over indexed keys.
 */
export class SelectionCompiler {
  readonly template = new Template();
  private readonly selections = new Map<FieldNodes, readonly SelectedField[]>();
  private readonly repeated: { readonly key: string; readonly relation: Relation }[] = [];
  private readsRepeated = false;
  private aliases = 0;

  constructor(
    private readonly operation: Operation,
    private readonly variables: VariableValues,
  ) {}

  newRow(): Sql {
    return raw(`t${this.aliases++}`);
  }

  private selectionOf(type: GraphQLObjectType, nodes: FieldNodes): readonly SelectedField[] {
    const known = this.selections.get(nodes);
    if (known) return known;
    const selectionSets = nodes.flatMap(({ selectionSet }) => selectionSet ?? []);
    const groups = collectFields(this.operation, type, selectionSets, this.variables);
    const selection = Array.from(groups, ([key, fieldNodes]): SelectedField => {
      const name = fieldNodes[0].name.value;
      if (name === "__typename") return { key, nodes: fieldNodes };
      const field = type.getFields()[name];
      if (!field) throw new GraphQLError(`Cannot query field "${name}" on type "${type.name}"`);
      return { key, nodes: fieldNodes, field, relation: relationOf(type, field, fieldNodes) };
    });
    this.selections.set(nodes, selection);
    return selection;
  }

  /** The object that a row becomes. */
  object(type: GraphQLObjectType, nodes: FieldNodes, row: Sql): Finish | null {
    const reads: (readonly [string, Read])[] = [];
    const nested: (readonly [string, Finish])[] = [];
    const named: (readonly [string, number])[] = [];
    let separator = "";
    this.template.text("json_object(");
    for (const { key, nodes: fieldNodes, field, relation } of this.selectionOf(type, nodes)) {
      this.template.text(`${separator}'${key}', `);
      separator = ", ";
      if (!field) this.template.text(`'${type.name}'`);
      else if (!relation) {
        const read = this.value(type, field, fieldNodes, row);
        if (read) reads.push([key, read]);
      } else if (relation.source.repeats && !this.readsRepeated) {
        named.push([key, this.repeated.length]);
        this.repeated.push({ key, relation });
        this.nameOf(relation, row);
      } else {
        const finish = this.related(relation, row);
        if (finish) nested.push([key, finish]);
      }
    }
    this.template.text(")");
    return finisher(reads, nested, named);
  }

  private value(type: GraphQLObjectType, field: SchemaField, nodes: FieldNodes, row: Sql) {
    const mapping = mappingOf(type.name);
    const source = mapping.fields[field.name];
    if (source?.kind === "expression") {
      if (source.varies) this.template.gap((run) => source.sql(row, askedOf(field, nodes, run)));
      else this.template.sql(source.sql(row, NOTHING_ASKED));
    } else this.template.text(`${row.text}."${source?.kind === "column" ? source.column : field.name}"`);
    return leafReader(type.name, mapping, field.name, field.type);
  }

  private related(relation: Relation, row: Sql): Finish | null {
    const { source, type, nodes, isList } = relation;
    const other = this.newRow();
    const order = relationOrder(row, other, mappingOf(type.name), source);
    const rows = rowsOf(type.name, other);
    const { template } = this;
    // An object that went through a sort comes out as text. So a list sorts inside the aggregate, and the first of
    // several rows is found before it becomes an object. In some versions of SQLite what a subquery gives is text as well,
    // which json() mends.
    template.text(isList ? "json((SELECT json_group_array(" : "json((SELECT ");
    const finish = this.object(type, nodes, other);
    if (isList) template.sql(order).text(`) FROM ${rows} WHERE `);
    else
      template.text(
        order.text ? ` FROM (SELECT ${other.text}.* FROM ${rows} WHERE ` : ` FROM ${rows} WHERE `,
      );
    this.condition(relation, row, other);
    if (!isList) {
      template.sql(order).text(" LIMIT 1");
      if (order.text) template.text(`) AS ${other.text}`);
    }
    template.text("))");
    return finish;
  }

  /** Only the id of the row that belongs to this one: `addRepeated` reads what it stands for. */
  private nameOf(relation: Relation, row: Sql): void {
    const { source, type } = relation;
    const other = this.newRow();
    this.template.text(`(SELECT ${other.text}.id FROM ${rowsOf(type.name, other)} WHERE `);
    this.condition(relation, row, other);
    this.template.sql(relationOrder(row, other, mappingOf(type.name), source)).text(" LIMIT 1)");
  }

  private condition({ source, field, nodes, type }: Relation, row: Sql, other: Sql): void {
    this.template.text("(");
    if (source.varies) this.template.gap((run) => source.on(row, other, askedOf(field, nodes, run)));
    else this.template.sql(source.on(row, other, NOTHING_ASKED));
    this.template.text(")");
    this.isWhole(type, nodes, other);
  }

  /** Goes on with a condition: the row is left out where a required field of its selection leads nowhere. */
  isWhole(type: GraphQLObjectType, nodes: FieldNodes, row: Sql): void {
    for (const { relation } of this.selectionOf(type, nodes)) {
      if (!relation || !this.isRequired(relation)) continue;
      const other = this.newRow();
      this.template.text(` AND EXISTS (SELECT 1 FROM ${rowsOf(relation.type.name, other)} WHERE `);
      this.condition(relation, row, other);
      this.template.text(")");
    }
  }

  private isRequired({ source, type, nodes }: Relation): boolean {
    if (source.required) return true;
    return (
      !source.optional &&
      this.selectionOf(type, nodes).some(({ relation }) => relation && this.isRequired(relation))
    );
  }

  /** Reads beside the answer the objects that it only names. Gives the function that finds them in the row. */
  addRepeated(): (row: SqlRow) => Repeated {
    if (this.repeated.length === 0) return () => [];
    this.readsRepeated = true;
    const { template } = this;
    template.enclose("WITH main AS MATERIALIZED (", ") SELECT main.*");
    const finishes = this.repeated.map(({ key, relation: { type, nodes } }, at) => {
      const row = this.newRow();
      template.text(`, (SELECT json_group_object(${row.text}.id, `);
      const finish = this.object(type, nodes, row);
      template.text(`) FROM ${rowsOf(type.name, row)} WHERE ${row.text}.id IN (
        SELECT atom FROM json_tree(main.answer) WHERE key = '${key}')) AS repeated${at}`);
      return finish;
    });
    template.text(" FROM main");
    return (row) =>
      finishes.map((finish, at) => {
        const objects = JSON.parse(String(row[`repeated${at}`])) as Record<string, JsonObject>;
        if (finish) for (const object of Object.values(objects)) finish(object, []);
        return objects;
      });
  }
}

function finisher(
  reads: readonly (readonly [string, Read])[],
  nested: readonly (readonly [string, Finish])[],
  named: readonly (readonly [string, number])[],
): Finish | null {
  if (reads.length + nested.length + named.length === 0) return null;
  return (object, repeated) => {
    for (const [key, read] of reads) object[key] = read(object[key] as Value);
    for (const [key, finish] of nested) {
      const value = object[key] as JsonObject | readonly JsonObject[] | null;
      if (Array.isArray(value)) for (const inner of value as readonly JsonObject[]) finish(inner, repeated);
      else if (value) finish(value as JsonObject, repeated);
    }
    for (const [key, at] of named) object[key] = repeated[at]?.[String(object[key])] ?? null;
  };
}
