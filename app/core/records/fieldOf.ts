/** The name of a field and a value that it takes, as the arguments of a function that sets one field. */
export type FieldOf<Fields> = {
  [Name in keyof Fields]-?: [name: Name, value: Fields[Name]];
}[keyof Fields];
