/** Some makers print the id as eight pairs with colons between them. */
const isInPairs = (text: string): boolean => text.length === 23 && text[2] === ":";

/** The id on the label of a LoRaWAN gateway, or an empty text when there is none. */
export const readGatewayLabel = (text: string): string => {
  if (isInPairs(text)) return text.replaceAll(/\W/g, "");
  const pieces = text.split(/[^\da-f]+/i);
  return (pieces.find(({ length }) => length === 16) ?? "").toLowerCase();
};
