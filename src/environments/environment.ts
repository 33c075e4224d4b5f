export const environment = { production: false, simulatedPhone: true };
