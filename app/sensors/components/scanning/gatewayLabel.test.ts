import { expect, test } from "vitest";
import { readGatewayLabel } from "./gatewayLabel";

test.each([
  ["00:80:00:00:A0:00:12:34", "00800000A0001234"],
  ["ab:cd:ef 01:23:45:67:89", "abcdef0123456789"],
  ["00-80-00-00-A0-00-12-34", ""],
  ["EUI 0080000000A01234", "0080000000a01234"],
  ["ID:0080000000A01234;SN:1234567890ABCDEF", "0080000000a01234"],
  ["0080000000A012345", ""],
])("the label %s has the id %s", (text, id) => {
  expect(readGatewayLabel(text)).toBe(id);
});
