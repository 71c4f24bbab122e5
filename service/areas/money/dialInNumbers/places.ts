/**
 * Where the first numbers are, by what calls to them are charged as: country, its calling code, the form of a number after
 * the area code (each "#" is a digit), and cities with their area codes. A city may have a form of its own.
 * No number leads to anybody: countries that reserve numbers for films and examples have those, the others have
 * the group 000, which nobody is given.
 */
export const places = {
  local: `
US 1 555 01##: New York 212, Los Angeles 213, Chicago 312, Houston 713, Phoenix 602, Philadelphia 215, San Antonio 210, San Diego 619, Dallas 214, San Jose 408, Austin 512, Jacksonville 904, Fort Worth 817, Columbus 614, Charlotte 704, Indianapolis 317, San Francisco 415, Seattle 206, Denver 303, Washington 202, Nashville 615, Oklahoma City 405, El Paso 915, Boston 617, Portland 503, Las Vegas 702, Detroit 313, Memphis 901, Louisville 502, Baltimore 410, Milwaukee 414, Albuquerque 505, Tucson 520, Fresno 559, Sacramento 916, Kansas City 816, Atlanta 404, Omaha 402, Colorado Springs 719, Raleigh 919, Miami 305, Virginia Beach 757, Long Beach 562, Oakland 510, Minneapolis 612, Tulsa 918, Tampa 813, Arlington 703, New Orleans 504, Wichita 316, Cleveland 216
CA 1 555 01##: Toronto 416, Montreal 514, Vancouver 604, Calgary 403, Edmonton 780, Ottawa 613
`,
  free: `
US 1 555 01##: Bakersfield 661, Honolulu 808, Anchorage 907, Boise 208, Salt Lake City 801, Reno 775, Spokane 509, Des Moines 515, Madison 608, Saint Paul 651, Saint Louis 314, Little Rock 501, Jackson 601, Birmingham 205, Mobile 251, Savannah 912, Charleston 843, Columbia 803, Richmond 804, Norfolk 948, Pittsburgh 412, Harrisburg 717, Newark 973, Trenton 609, Hartford 860, Providence 401, Concord 603, Burlington 802, Augusta 207, Albany 518, Buffalo 716, Rochester 585, Syracuse 315, Toledo 419, Cincinnati 513, Dayton 937, Grand Rapids 616, Lansing 517, Fort Wayne 260, Peoria 309, Springfield 217, Green Bay 920, Fargo 701, Sioux Falls 605, Billings 406, Cheyenne 307, Santa Fe 575, Amarillo 806, Lubbock 432, Orlando 407, Fort Lauderdale 954, Knoxville 865, Chattanooga 423, Lexington 859, Wilmington 302, Asheville 828, Greensboro 336, Eugene 541, Tacoma 253, Santa Barbara 805, Riverside 951, Irvine 949, Baton Rouge 225, Shreveport 318
CA 1 555 01##: Winnipeg 204, Quebec 418, Hamilton 905, London 519, Halifax 902, Victoria 250, Regina 306, Saint John 506, Saint John's 709, Gatineau 819, Barrie 705, Whitehorse 867
`,
  toll_free: `
US 1 555 01##: Toll-free 888, Toll-free 877, Toll-free 866
`,
  international: `
GB 44 496 0###: London 20 7946 0###, Birmingham 121, Manchester 161, Glasgow 141, Edinburgh 131, Liverpool 151, Leeds 113, Sheffield 114, Nottingham 115, Leicester 116, Bristol 117, Reading 118, Newcastle 191 498 0###, Cardiff 29 2018 0###, Belfast 28 9649 6###
IE 353 910 0###: Dublin 20, Cork 20 911 0###, Galway 20 912 0###
DE 49 000####: Berlin 30 23125 ###, Hamburg 40 66969 ###, Munich 89 99998 ###, Frankfurt 69 90009 ###, Cologne 221 4710 ###, Stuttgart 711, Leipzig 341, Dresden 351, Hanover 511, Nuremberg 911, Bremen 421
FR 33 00 ## ##: Paris 1 99, Nantes 2 61 91 ## ##, Strasbourg 3 53 01 ## ##, Lyon 4 65 71 0# ##, Marseille 4 65 71 1# ##, Toulouse 5 36 49 0# ##, Bordeaux 5 36 49 1# ##
ES 34 000 ####: Madrid 91, Barcelona 93, Valencia 96, Seville 95, Bilbao 94, Zaragoza 97
PT 351 000 ####: Lisbon 21, Porto 22, Faro 28
IT 39 000 ####: Rome 06, Milan 02, Naples 081, Turin 011, Florence 055, Bologna 051
NL 31 000 ####: Amsterdam 20, Rotterdam 10, The Hague 70, Utrecht 30, Eindhoven 40
BE 32 000 ####: Brussels 2, Antwerp 3, Ghent 9, Liège 4
LU 352 000 ###: Luxembourg 20
CH 41 000 ## ##: Zurich 44, Geneva 22, Basel 61, Bern 31, Lausanne 21
AT 43 000 ####: Vienna 1, Graz 316, Linz 732, Salzburg 662
SE 46 000 ####: Stockholm 8 465 004 ##, Gothenburg 31 390 06 ##, Malmö 40 628 04 ##, Uppsala 18
NO 47 000 ###: Oslo 22, Bergen 55, Trondheim 73, Stavanger 51
DK 45 000 ###: Copenhagen 33, Aarhus 86, Odense 65
FI 358 000 ####: Helsinki 9, Tampere 3, Turku 2, Oulu 8
IS 354 000 ####: Reykjavík 5
EE 372 000 ####: Tallinn 6, Tartu 7
LV 371 000 ####: Riga 67
LT 370 000 ####: Vilnius 5, Kaunas 37
PL 48 000 ## ##: Warsaw 22, Kraków 12, Gdańsk 58, Wrocław 71, Poznań 61
CZ 420 000 ###: Prague 222, Brno 543
SK 421 000 ####: Bratislava 2, Košice 55
HU 36 000 ####: Budapest 1, Debrecen 52
RO 40 000 ####: Bucharest 21, Cluj-Napoca 264, Timișoara 256
BG 359 000 ####: Sofia 2, Varna 52
GR 30 000 ####: Athens 21, Thessaloniki 231
CY 357 000 ###: Nicosia 22, Limassol 25
MT 356 000 ###: Valletta 21
HR 385 000 ####: Zagreb 1, Split 21
SI 386 000 ####: Ljubljana 1
RS 381 000 ####: Belgrade 11, Novi Sad 21
BA 387 000 ###: Sarajevo 33
AL 355 000 ####: Tirana 4
UA 380 000 ####: Kyiv 44, Lviv 32, Odesa 48
MD 373 000 ###: Chișinău 22
GE 995 000 ####: Tbilisi 32
AM 374 000 ###: Yerevan 10
TR 90 000 ####: Istanbul 212, Ankara 312, Izmir 232
IL 972 000 ####: Jerusalem 2, Tel Aviv 3, Haifa 4
JO 962 000 ####: Amman 6
AE 971 000 ####: Abu Dhabi 2, Dubai 4
SA 966 000 ####: Riyadh 11, Jeddah 12
QA 974 000 ####: Doha 4
KW 965 000 ####: Kuwait City 2
BH 973 000 ####: Manama 1
OM 968 000 ####: Muscat 24
EG 20 000 ####: Cairo 2, Alexandria 3
MA 212 000 ###: Rabat 537, Casablanca 522
TN 216 000 ###: Tunis 71
NG 234 000 ####: Lagos 1, Abuja 9
GH 233 000 ####: Accra 30
KE 254 000 ####: Nairobi 20, Mombasa 41
UG 256 000 ####: Kampala 41
TZ 255 000 ####: Dar es Salaam 22
RW 250 000 ####: Kigali 25
SN 221 000 ## ##: Dakar 33
CI 225 000 ####: Abidjan 27
ZA 27 000 ####: Johannesburg 10, Cape Town 21, Durban 31, Pretoria 12
MU 230 000 ####: Port Louis 2
IN 91 0000 ####: Mumbai 22, Delhi 11, Bengaluru 80, Chennai 44, Hyderabad 40, Kolkata 33, Pune 20
PK 92 000 ####: Karachi 21, Lahore 42, Islamabad 51
BD 880 000 ####: Dhaka 2
LK 94 000 ####: Colombo 11
NP 977 000 ####: Kathmandu 1
CN 86 0000 ####: Beijing 10, Shanghai 21, Guangzhou 20, Shenzhen 755
HK 852 000 ####: Hong Kong 3
TW 886 0000 ####: Taipei 2, Kaohsiung 7
JP 81 0000 ####: Tokyo 3, Osaka 6, Nagoya 52, Sapporo 11, Fukuoka 92
KR 82 0000 ####: Seoul 2, Busan 51, Incheon 32
SG 65 000 ####: Singapore 6
MY 60 0000 ####: Kuala Lumpur 3, Penang 4
TH 66 000 ####: Bangkok 2, Chiang Mai 53
VN 84 0000 ####: Hanoi 24, Ho Chi Minh City 28
PH 63 0000 ####: Manila 2, Cebu 32
ID 62 0000 ####: Jakarta 21, Surabaya 31
KZ 7 000 ####: Almaty 727, Astana 717
AU 61 5550 ####: Sydney 2, Melbourne 3, Brisbane 7, Perth 8, Adelaide 8 7010 ####, Canberra 2 7010 ####, Hobart 3 7010 ####
NZ 64 000 ####: Auckland 9, Wellington 4, Christchurch 3
FJ 679 000 ###: Suva 3
BR 55 0000 ####: São Paulo 11, Rio de Janeiro 21, Brasília 61, Salvador 71, Belo Horizonte 31, Porto Alegre 51
AR 54 0000 ####: Buenos Aires 11, Córdoba 351, Rosario 341
CL 56 0000 ####: Santiago 2, Valparaíso 32
PE 51 000 ####: Lima 1, Arequipa 54
CO 57 000 ####: Bogotá 601, Medellín 604, Cali 602
EC 593 000 ####: Quito 2, Guayaquil 4
UY 598 000 ####: Montevideo 2
PY 595 000 ###: Asunción 21
BO 591 000 ####: La Paz 2
VE 58 000 ####: Caracas 212
MX 52 0000 ####: Mexico City 55, Guadalajara 33, Monterrey 81, Tijuana 664, Puebla 222
GT 502 000 ####: Guatemala City 2
SV 503 000 ####: San Salvador 2
CR 506 000 ####: San José 2
PA 507 000 ####: Panama City 2
DO 1 555 01##: Santo Domingo 809
PR 1 555 01##: San Juan 787
JM 1 555 01##: Kingston 876
TT 1 555 01##: Port of Spain 868
BS 1 555 01##: Nassau 242
BB 1 555 01##: Bridgetown 246
`,
};
