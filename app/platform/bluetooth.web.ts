/**
 * In a browser the answer is no, without asking the user.
 */
export const requestBluetooth = async () => false;
