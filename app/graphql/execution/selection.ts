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
import { type SqlRow, SUBQUERIES_KEEP_JSON } from "../../platform/sqlite";
import { typeMappings } from "../types";
import { leafReader } from "./leaves";
import type { Asked, RelationField, TypeMapping } from "./mapping";
import { buildOne, type JsonObject, objectShape, type Repeated, type Shape, type Slot } from "./objects";
import { collectFields, type Operation, type VariableValues } from "./operation";
import { relationOrder } from "./order";
import { raw, type Sql } from "./sql";
import { type Run, Template } from "./template";

export type SchemaField = GraphQLField<unknown, unknown>;
export type FieldNodes = readonly [FieldNode, ...FieldNode[]];

export function mappingOf(typeName: string): TypeMapping {
  const mapping = typeMappings[typeName];
  if (!mapping) throw new GraphQLError(`The device stores no ${typeName}`);
  return mapping;
}

/** What stands in FROM for the rows of a type. */
export const rowsOf = (typeName: string, row: Sql): string => {
  const { table, rows = `"${table}"` } = mappingOf(typeName);
  return `${rows} AS ${row.text}`;
};

/** The field's arguments and who asks. The schema has checked the arguments, so they have the declared types. */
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
  /** Missing for `__typename`. */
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

/** SQLite limits how many values a function takes and how many tables a statement joins. */
const MOST_VALUES = 100;
const MOST_JOINS = 40;

/** What goes around a subquery whose JSON becomes part of other JSON, which some versions of SQLite take for text. */
const [OPEN, CLOSE] = SUBQUERIES_KEEP_JSON ? ["(", ")"] : ["json((", "))"];

/** One list of values, and what is joined to the row that they come from. */
interface Level {
  /** How many values the list will have at least, and how many are written. */
  values: number;
  written: number;
  readonly joins: string[];
  readonly beside?: ListBeside[];
}

/** A list that stands in a column of its own, and not among the values of its row. */
export interface ListBeside {
  /** The place of the list among the values. */
  readonly place: number;
  readonly template: Template;
}

/**
 * Writes the selections of one root field as SQL that gives the nested answer as JSON: each object is a list of its
 * values, each nested selection a subquery over indexed keys.
 */
export class SelectionCompiler {
  template = new Template();
  private readonly selections = new Map<FieldNodes, readonly SelectedField[]>();
  private readonly repeated: Relation[] = [];
  private readonly joinedRows = new Set<Sql>();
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

  /**
   * Writes the list of values that a row becomes. `joins` belongs behind the row in FROM. With `beside`, nested lists
   * are put there and not among the values, which spares copying their long texts.
   */
  object(
    type: GraphQLObjectType,
    nodes: FieldNodes,
    row: Sql,
    beside?: ListBeside[],
  ): { readonly shape: Shape; readonly joins: string } {
    const level: Level = { values: 0, written: 0, joins: [], beside };
    this.template.text("json_array(");
    const shape = this.values(type, nodes, row, level);
    this.template.text(")");
    return { shape, joins: level.joins.join("") };
  }

  private values(type: GraphQLObjectType, nodes: FieldNodes, row: Sql, level: Level): Shape {
    const selection = this.selectionOf(type, nodes);
    level.values += selection.length;
    let separator = "";
    return objectShape(
      type.name,
      selection.map(({ key, nodes: fieldNodes, field, relation }) => {
        if (!field) return [key, null];
        this.template.text(separator);
        separator = ", ";
        return [
          key,
          relation ? this.related(relation, row, level) : this.value(type, field, fieldNodes, row, level),
        ];
      }),
    );
  }

  private value(
    type: GraphQLObjectType,
    field: SchemaField,
    nodes: FieldNodes,
    row: Sql,
    level: Level,
  ): Slot {
    const mapping = mappingOf(type.name);
    const source = mapping.fields[field.name];
    if (source?.kind === "expression") {
      if (source.varies) this.template.gap((run) => source.sql(row, askedOf(field, nodes, run)));
      else this.template.sql(source.sql(row, NOTHING_ASKED));
    } else this.template.text(`${row.text}."${source?.kind === "column" ? source.column : field.name}"`);
    level.written += 1;
    const isId = field.name === "id" && source === undefined;
    return { kind: "value", read: leafReader(type.name, mapping, field.name, field.type), isId };
  }

  private related(relation: Relation, row: Sql, level: Level): Slot {
    const isRepeated = relation.source.repeats && !this.readsRepeated;
    if (!isRepeated && !relation.isList && this.canJoin(relation, level))
      return this.joined(relation, row, level);
    level.written += 1;
    if (isRepeated) return this.named(relation, row);
    if (relation.isList && level.beside)
      return this.listBeside(relation, row, level.beside, level.written - 1);
    // A joined row may be missing. Looking for what belongs to it would take time and find nothing.
    const isOptional = this.joinedRows.has(row);
    this.template.text(`${isOptional ? `CASE WHEN ${row.text}.id IS NOT NULL THEN ` : ""}${OPEN}`);
    const slot = relation.isList ? this.list(relation, row) : this.one(relation, row);
    this.template.text(`${CLOSE}${isOptional ? " END" : ""}`);
    return slot;
  }

  private listBeside(relation: Relation, row: Sql, beside: ListBeside[], place: number): Slot {
    const values = this.template.text("NULL");
    const template = new Template();
    this.template = template;
    const slot = this.list(relation, row);
    this.template = values;
    beside.push({ place, template });
    return slot;
  }

  private list(relation: Relation, row: Sql): Slot {
    const { source, type, nodes } = relation;
    const other = this.newRow();
    this.template.text("SELECT json_group_array(");
    const { shape, joins } = this.object(type, nodes, other);
    this.template
      .sql(relationOrder(row, other, mappingOf(type.name), source))
      .text(`) FROM ${rowsOf(type.name, other)}${joins} WHERE `);
    this.condition(relation, row, other);
    return { kind: "list", shape };
  }

  private one(relation: Relation, row: Sql): Slot {
    const { source, type, nodes } = relation;
    const other = this.newRow();
    const order = relationOrder(row, other, mappingOf(type.name), source);
    this.template.text("SELECT ");
    const { shape, joins } = this.object(type, nodes, other);
    const rows = rowsOf(type.name, other);
    // With several matching rows, the first is chosen before any is turned into a list of values.
    this.template.text(
      order.text ? ` FROM (SELECT ${other.text}.* FROM ${rows} WHERE ` : ` FROM ${rows}${joins} WHERE `,
    );
    this.condition(relation, row, other);
    this.template.sql(order).text(order.text ? ` LIMIT 1) AS ${other.text}${joins}` : " LIMIT 1");
    return { kind: "one", shape };
  }

  private canJoin({ source, type, nodes }: Relation, { values, joins }: Level): boolean {
    const selection = this.selectionOf(type, nodes);
    return (
      source.foreignKey !== undefined &&
      mappingOf(type.name).rows === undefined &&
      !selection.some(({ relation }) => relation && this.isRequired(relation)) &&
      values + selection.length < MOST_VALUES &&
      joins.length < MOST_JOINS
    );
  }

  /** Joins the row that a column of this one names, which is faster than a subquery. */
  private joined({ source, type, nodes }: Relation, row: Sql, level: Level): Slot {
    const other = this.newRow();
    level.joins.push(
      ` LEFT JOIN ${rowsOf(type.name, other)} ON ${other.text}.id = ${row.text}."${source.foreignKey}"`,
    );
    this.joinedRows.add(other);
    const shape = this.values(type, nodes, other, level);
    if (shape.idPlace !== undefined) return { kind: "joined", shape, sign: shape.idPlace };
    level.values += 1;
    level.written += 1;
    this.template.text(`${shape.width > 0 ? ", " : ""}${other.text}.id`);
    return { kind: "joined", shape, sign: shape.width };
  }

  /** Writes only the id of a row that many others share: `addRepeated` reads the row itself, once. */
  private named(relation: Relation, row: Sql): Slot {
    const { source, type } = relation;
    const place = this.repeated.push(relation) - 1;
    const mark = `repeated${place}`;
    const other = this.newRow();
    this.template.text(
      `json_object('${mark}', (SELECT ${other.text}.id FROM ${rowsOf(type.name, other)} WHERE `,
    );
    this.condition(relation, row, other);
    this.template.sql(relationOrder(row, other, mappingOf(type.name), source)).text(" LIMIT 1))");
    return { kind: "repeated", place, mark };
  }

  private condition({ source, field, nodes, type }: Relation, row: Sql, other: Sql): void {
    this.template.text("(");
    if (source.varies) this.template.gap((run) => source.on(row, other, askedOf(field, nodes, run)));
    else this.template.sql(source.on(row, other, NOTHING_ASKED));
    this.template.text(")");
    this.isWhole(type, nodes, other);
  }

  /** Adds to a condition that each required field of the selection leads somewhere, or the row is left out. */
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

  /**
   * Reads the objects that many rows share, which stand in these columns of the answer only by their ids. Gives the
   * function that finds them in the row of the result.
   */
  addRepeated(columns: readonly string[]): (row: SqlRow) => Repeated {
    if (this.repeated.length === 0) return () => [];
    this.readsRepeated = true;
    const { template } = this;
    template.enclose("WITH main AS MATERIALIZED (", ") SELECT main.*");
    const shapes = this.repeated.map(({ type, nodes }, place) => {
      const row = this.newRow();
      template.text(`, (SELECT json_group_array(json_array(${row.text}.id, `);
      const { shape, joins } = this.object(type, nodes, row);
      const named = columns.map(
        (name) => `SELECT atom FROM json_tree(main.${name}) WHERE key = 'repeated${place}'`,
      );
      template.text(
        `)) FROM ${rowsOf(type.name, row)}${joins} WHERE ${row.text}.id IN (${named.join(" UNION ALL ")})) AS repeated${place}`,
      );
      return shape;
    });
    template.text(" FROM main");
    return (row) =>
      shapes.map((shape, place) => {
        const rows = JSON.parse(String(row[`repeated${place}`])) as readonly (readonly [
          id: unknown,
          values: unknown,
        ])[];
        return new Map(rows.map(([id, values]) => [id, buildOne(shape, values, []) as JsonObject]));
      });
  }
}
