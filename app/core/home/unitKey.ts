/** Names one unit of a device, or a group, in tables. */
export const unitKey = ({ controlId, index }: { controlId: string | number; index: number }) => `${controlId}/${index}`;
