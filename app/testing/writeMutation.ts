import { getSchema } from "../graphql/execution/schema";

/** Writes a mutation from its name and selection, such as "updateNote { note { id } }". */
export function writeMutation(mutation: string): { readonly name: string; readonly text: string } {
  const name = /^\w+/.exec(mutation)?.[0] ?? "";
  const input = getSchema().getMutationType()?.getFields()[name]?.args[0]?.type;
  const field = mutation.replace(name, `${name}(input: $input)`);
  return { name, text: `mutation($input: ${String(input)}) { ${field} }` };
}
