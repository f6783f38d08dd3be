// Turns the Windows icon into one for macOS. Both contain the same PNG of 256 pixels.
//
//   node .ci/icns.mjs Tollaven.ico Tollaven.icns

import { readFileSync, writeFileSync } from "node:fs";

const [ico, icns] = process.argv.slice(2);
const icon = readFileSync(ico);
const picture = icon.subarray(icon.readUInt32LE(18));
const head = (name, size) => {
    const bytes = Buffer.from(`${name}....`);
    bytes.writeUInt32BE(size, 4);
    return bytes;
};
writeFileSync(icns, Buffer.concat([head("icns", picture.length + 16), head("ic08", picture.length + 8), picture]));
