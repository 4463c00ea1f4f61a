import {
  GraphQLEnumType,
  type GraphQLInputFieldConfigMap,
  GraphQLInputObjectType,
  GraphQLInterfaceType,
  type GraphQLNamedType,
  GraphQLObjectType,
  GraphQLScalarType,
  type GraphQLSchema,
  type InputValueDefinitionNode,
  isInterfaceType,
  isObjectType,
  Kind,
  type ObjectTypeDefinitionNode,
  type InterfaceTypeDefinitionNode,
  parse,
  specifiedScalarTypes,
  type TypeNode,
  typeFromAST,
} from "graphql";
import { schemaText } from "../schema/text";
import { enums } from "../types/enums";

// Each type is made from its part of the text when somebody first asks for it. All of them at once take longer than
// everything else that the first screen needs, and it uses few.

const storedValues: Readonly<Record<string, Readonly<Record<string, string | number>>>> = enums;

const definitions = new Map(
  Array.from(
    schemaText.matchAll(/^\s*(?:scalar (\w+)|\w+ (\w+)[^{}#"]*\{[^}]*\})/gm),
    ([definition, scalar, other]) => [scalar ?? other ?? "", definition],
  ),
);
export const typeNames: readonly string[] = [...definitions.keys()];

const types = new Map<string, GraphQLNamedType>(specifiedScalarTypes.map((type) => [type.name, type]));

export function getType(name: string): GraphQLNamedType | undefined {
  const definition = definitions.get(name);
  if (!types.has(name) && definition !== undefined) types.set(name, makeType(definition));
  return types.get(name);
}

export function getObjectType(name: string): GraphQLObjectType | undefined {
  const type = getType(name);
  return isObjectType(type) ? type : undefined;
}

/** For functions of the library that want a schema to find types by their names, and use nothing else of it. */
export const typesByName = { getType } as GraphQLSchema;

/** Doesn't check the schema: it ships with the application, and a test compares the types with those of the library. */
const typeOf = <Type>(node: TypeNode) => typeFromAST(typesByName, node) as Type;

const inputsOf = (nodes: readonly InputValueDefinitionNode[] = []): GraphQLInputFieldConfigMap =>
  Object.fromEntries(
    nodes.map(({ name, type, defaultValue }) => [
      name.value,
      { type: typeOf(type), default: defaultValue && { literal: defaultValue } },
    ]),
  );

const objectOf = ({
  name,
  interfaces = [],
  fields = [],
}: ObjectTypeDefinitionNode | InterfaceTypeDefinitionNode) => ({
  name: name.value,
  interfaces: () => interfaces.map((node) => getType(node.name.value)).filter(isInterfaceType),
  fields: () =>
    Object.fromEntries(
      fields.map((field) => [
        field.name.value,
        { type: typeOf<GraphQLObjectType>(field.type), args: inputsOf(field.arguments) },
      ]),
    ),
});

function makeType(definition: string): GraphQLNamedType {
  const [node] = parse(definition, { noLocation: true }).definitions;
  switch (node?.kind) {
    case Kind.OBJECT_TYPE_DEFINITION:
      return new GraphQLObjectType(objectOf(node));
    case Kind.INTERFACE_TYPE_DEFINITION:
      return new GraphQLInterfaceType(objectOf(node));
    case Kind.INPUT_OBJECT_TYPE_DEFINITION:
      return new GraphQLInputObjectType({ name: node.name.value, fields: () => inputsOf(node.fields) });
    case Kind.SCALAR_TYPE_DEFINITION:
      return new GraphQLScalarType({ name: node.name.value });
    case Kind.ENUM_TYPE_DEFINITION: {
      const stored = storedValues[node.name.value];
      const values = (node.values ?? []).map(({ name }) => [name.value, { value: stored?.[name.value] }]);
      return new GraphQLEnumType({ name: node.name.value, values: Object.fromEntries(values) });
    }
    default:
      throw new Error(`The schema has something new: ${definition}`);
  }
}
