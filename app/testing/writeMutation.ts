import { capitalize } from "../core/text/text";

/** For tests: a mutation whose name and selection are given, as "updateNote { note { id } }". */
export function writeMutation(mutation: string): { readonly name: string; readonly text: string } {
  const name = /^\w+/.exec(mutation)?.[0] ?? "";
  const field = mutation.replace(name, `${name}(input: $input)`);
  return { name, text: `mutation($input: ${capitalize(name)}Input!) { ${field} }` };
}
