// Under which key a list keeps a row.

export const genericKeyExtractor = <Id>({ id }: { readonly id: Id }): Id => id;
