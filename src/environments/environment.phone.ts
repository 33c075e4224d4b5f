export const environment = { production: true, simulatedPhone: false, googleClientId: '', facebook: { appId: '', clientToken: '' } };
