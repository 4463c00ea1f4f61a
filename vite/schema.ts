import { glob, readFile } from "node:fs/promises";
import { join } from "node:path";
import {
  buildASTSchema,
  type FieldDefinitionNode,
  getNamedType,
  type GraphQLNamedType,
  isInputObjectType,
  type NamedTypeNode,
  parse,
  print,
  TypeInfo,
  validate,
  visit,
  visitWithTypeInfo,
} from "graphql";
import type { Plugin } from "vite";

/**
 * Leaves of a schema what these operations reach. The device answers its own operations from its database and has to know
 * their types; most of the schema is for other clients.
 */
export function reachedSchema(schemaText: string, operations: readonly string[]): string {
  const document = parse(schemaText, { noLocation: true });
  const schema = buildASTSchema(document);
  /** "Type", "Type.field" and "Type.field.argument". */
  const reached = new Set<string>();

  /** What an input holds is known only while the application runs, so all that it can hold is reached. */
  const addInput = (type: GraphQLNamedType): void => {
    if (reached.has(type.name)) return;
    reached.add(type.name);
    if (isInputObjectType(type))
      for (const field of Object.values(type.getFields())) addInput(getNamedType(field.type));
  };

  for (const operation of operations) {
    const asked = parse(operation);
    const [fault] = validate(schema, asked);
    if (fault) throw fault;
    const place = new TypeInfo(schema);
    const addType = (): void => void reached.add(getNamedType(place.getType())?.name ?? "");
    const visitor = visitWithTypeInfo(place, {
      FragmentDefinition: addType,
      InlineFragment: addType,
      VariableDefinition: () => addInput(getNamedType(place.getInputType())!),
      Field: ({ arguments: given = [] }) => {
        const [parent, field] = [place.getParentType(), place.getFieldDef()];
        if (!parent || !field) return;
        addType();
        reached.add(parent.name).add(`${parent.name}.${field.name}`);
        for (const { name, type, default: standard } of field.args)
          if (standard !== undefined || given.some((argument) => argument.name.value === name)) {
            reached.add(`${parent.name}.${field.name}.${name}`);
            addInput(getNamedType(type));
          }
      },
    });
    visit(asked, visitor);
  }

  const withReachedFields = <Node extends Owner>(node: Node): Node | null => {
    if (!reached.has(node.name.value)) return null;
    const interfaces = node.interfaces?.filter(({ name }) => reached.has(name.value)) ?? [];
    // What is asked of an interface is asked of each type that has it.
    const owners = [node, ...interfaces].map(({ name }) => name.value);
    const fields = node.fields?.flatMap((field) => {
      const paths = owners.map((owner) => `${owner}.${field.name.value}`).filter((path) => reached.has(path));
      const given = field.arguments?.filter(({ name }) =>
        paths.some((path) => reached.has(`${path}.${name.value}`)),
      );
      return paths.length > 0 ? { ...field, arguments: given } : [];
    });
    return { ...node, interfaces, fields };
  };
  const whole = (node: { readonly name: { readonly value: string } }) =>
    reached.has(node.name.value) ? undefined : null;

  const left = visit(document, {
    // Descriptions are for whoever reads the source.
    StringValue: (_node, key) => (key === "description" ? null : undefined),
    ObjectTypeDefinition: withReachedFields,
    InterfaceTypeDefinition: withReachedFields,
    InputObjectTypeDefinition: whole,
    EnumTypeDefinition: whole,
    ScalarTypeDefinition: whole,
  });
  return print(left).replaceAll(/\n\s*/g, "\n");
}

interface Owner {
  readonly name: { readonly value: string };
  readonly interfaces?: readonly NamedTypeNode[];
  readonly fields?: readonly FieldDefinitionNode[];
}

const root = join(import.meta.dirname, "..");

const readAll = async (pattern: string): Promise<readonly string[]> => {
  const texts: string[] = [];
  for await (const path of glob(pattern, { cwd: root })) texts.push(await readFile(join(root, path), "utf8"));
  return texts;
};

/** The texts of the operations that Relay has compiled, without those that only the server answers. */
const findOperations = async (): Promise<readonly string[]> =>
  (await readAll("app/**/__generated__/*.graphql.ts"))
    .filter((artifact) => !/"name": "\w*_online_/.test(artifact))
    .flatMap((artifact) => /"text": (".*")/.exec(artifact)?.[1] ?? [])
    .map((text) => JSON.parse(text) as string);

export const smallSchema: Plugin = {
  name: "small-schema",
  apply: "build",
  load: {
    filter: { id: /\/app\/graphql\/schema\/text\.ts$/ },
    async handler() {
      const schema = (await readAll("app/graphql/schema/*.graphql")).join("\n");
      return `export const schemaText = ${JSON.stringify(reachedSchema(schema, await findOperations()))};`;
    },
  },
};
