export const environment = { production: true, simulatedPhone: false };
