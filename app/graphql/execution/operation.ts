import {
  type DocumentNode,
  type FieldNode,
  type FragmentDefinitionNode,
  getDirectiveValues,
  GraphQLError,
  GraphQLIncludeDirective,
  GraphQLSkipDirective,
  type GraphQLObjectType,
  Kind,
  type OperationDefinitionNode,
  parse,
  type SelectionNode,
  type SelectionSetNode,
  visit,
  type getVariableValues,
} from "graphql";

export type VariableValues = NonNullable<ReturnType<typeof getVariableValues>["variableValues"]>;

export interface Operation {
  readonly document: DocumentNode;
  readonly definition: OperationDefinitionNode;
  readonly fragments: ReadonlyMap<string, FragmentDefinitionNode>;
  /** The variables that @include and @skip look at: they decide which fields there are. */
  readonly switches: readonly string[];
}

const parsed = new Map<string, Operation>();

/** Operations are constants of the application, so each is parsed once. */
export function findOperation(text: string, operationName: string | null = null): Operation {
  // The name is part of the key because one document can hold several operations. A text that
  // fails to parse throws before the map is written, so it is parsed anew next time.
  const key = `${operationName}\n${text}`;
  const operation = parsed.get(key) ?? parseOperation(text, operationName);
  parsed.set(key, operation);
  return operation;
}

export function parseOperation(text: string, operationName?: string | null): Operation {
  const document = parse(text, { noLocation: true });
  const fragments = new Map<string, FragmentDefinitionNode>();
  const operations: OperationDefinitionNode[] = [];
  for (const definition of document.definitions)
    if (definition.kind === Kind.FRAGMENT_DEFINITION) fragments.set(definition.name.value, definition);
    else if (definition.kind === Kind.OPERATION_DEFINITION) operations.push(definition);
  // Without a name the document must hold exactly one operation. An empty name counts as none.
  const definition = operationName
    ? operations.find(({ name }) => name?.value === operationName)
    : operations.length === 1
      ? operations[0]
      : undefined;
  if (!definition)
    throw new GraphQLError(operationName ? `Unknown operation "${operationName}"` : "Which operation?");

  const switches = new Set<string>();
  visit(document, {
    Directive: ({ arguments: given = [] }) => {
      for (const { value } of given) if (value.kind === Kind.VARIABLE) switches.add(value.name.value);
    },
  });
  return { document, definition, fragments, switches: [...switches] };
}

/**
 * An absent directive gives undefined, which is neither true nor false, so the node stays. With
 * both present, either can leave it out.
 */
const isIncluded = (node: SelectionNode, variables: VariableValues): boolean =>
  !node.directives?.length ||
  (getDirectiveValues(GraphQLSkipDirective, node, variables)?.["if"] !== true &&
    getDirectiveValues(GraphQLIncludeDirective, node, variables)?.["if"] !== false);

type FieldGroups = ReadonlyMap<string, readonly [FieldNode, ...FieldNode[]]>;

/** The fields asked of an object of this type, by the key that they have in the answer. */
export function collectFields(
  { fragments }: Operation,
  type: GraphQLObjectType,
  selectionSets: readonly SelectionSetNode[],
  variables: VariableValues,
): FieldGroups {
  const groups = new Map<string, [FieldNode, ...FieldNode[]]>();
  const appliesTo = (condition: string | undefined) =>
    !condition || condition === type.name || type.getInterfaces().some(({ name }) => name === condition);
  const add = ({ selections }: SelectionSetNode): void => {
    for (const node of selections) {
      if (!isIncluded(node, variables)) continue;
      if (node.kind === Kind.FIELD) {
        // An alias wins over the name. For { a: title ...F }, where F holds a and id, the groups
        // are a with two nodes and id with one.
        const key = node.alias?.value ?? node.name.value;
        const group = groups.get(key);
        if (group) group.push(node);
        else groups.set(key, [node]);
        continue;
      }
      const fragment = node.kind === Kind.FRAGMENT_SPREAD ? fragments.get(node.name.value) : node;
      if (!fragment) throw new GraphQLError("The operation uses a fragment that it does not bring");
      if (appliesTo(fragment.typeCondition?.name.value)) add(fragment.selectionSet);
    }
  };
  selectionSets.forEach(add);
  return groups;
}
